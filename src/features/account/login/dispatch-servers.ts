/** One server of the downloaded list: the attributes of its `item`, each with a leading underscore. */
export interface DispatchServerEntry {
  _server_name?: string
  _server_id?: string
  _http_address_new?: string
  _tcp_address_new?: string
  _tcp_port?: string
  _user_id?: string
  [attribute: `_${string}`]: string | undefined
}

/** A login that the phone remembers for one login type. */
export interface RememberedDispatchLogin {
  user_name?: string
  user_text?: string
  password?: string
  server_name?: string
  http_address?: string
  server_id?: string
  tcp_address?: string
  tcp_port?: string
}

/** The servers of the XML list, in its order; nothing when the text is no such list. */
export function readServerList(xml: string): DispatchServerEntry[] | undefined {
  const root = new DOMParser().parseFromString(xml, 'application/xml').documentElement
  const items = [...root.children].filter(({ tagName }) => tagName === 'item')
  if (root.tagName !== 'root' || !items.length) return undefined
  return items
    .map((item) => {
      const entry: DispatchServerEntry = {}
      for (const { name, value } of item.attributes) entry[`_${name}`] = value
      return entry
    })
    .filter((entry) => entry._server_name)
}

/** With several servers of one name the last one holds. */
export const serverNamed = (servers: readonly DispatchServerEntry[], name: string): DispatchServerEntry | undefined =>
  [...servers].reverse().find((server) => server._server_name === name)

/** The server that a remembered login brings along itself. */
export const ownServer = ({ http_address, server_id, server_name, tcp_address, tcp_port }: RememberedDispatchLogin) =>
  http_address
    ? ({
        _http_address_new: http_address,
        _server_id: server_id,
        _server_name: server_name,
        _tcp_address_new: tcp_address,
        _tcp_port: tcp_port,
      } satisfies DispatchServerEntry)
    : undefined

export type LoginType = '1' | '2'

/** What the dispatch edition keeps of a login. A driver's ids change places: the server's own user id speaks for drivers. */
export function dispatchContext(user: object, server: DispatchServerEntry, type: LoginType, account: string) {
  const own = { ...user } as Record<string, unknown>
  if (type === '2') Object.assign(own, { driver_id: own.user_id, user_id: server._user_id, user_text: account })
  return {
    ...own,
    http_address: server._http_address_new,
    server_id: server._server_id,
    server_name: server._server_name,
    tcp_address: server._tcp_address_new,
    tcp_port: server._tcp_port,
    serverMessage: server,
  }
}
