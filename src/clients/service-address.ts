import { runtimeConfig } from './runtime-config'
import { storedRecord } from './settings'

/** Origins of servers that a downloaded list named, beside those that the deployment trusts. */
const listed = new Set<string>()
export function trustServers(addresses: readonly string[]): void {
  for (const text of addresses) {
    const url = parse(text)
    if (url) listed.add(url.origin)
  }
}

function parse(text: unknown): URL | undefined {
  if (typeof text !== 'string' || !/^https?:\/\//i.test(text)) return undefined
  try {
    const url = new URL(text)
    return url.username || url.password ? undefined : url
  } catch {
    return undefined
  }
}

/** The list is fetched on the login page alone; the server chosen there holds in every web view that opens later. */
const loginServer = (): string | undefined =>
  parse(storedRecord<{ _http_address_new?: string }>('ServerMessage', {})._http_address_new)?.origin

/** Commands carry names and passwords, so an address from outside must be absolute http(s) and, where a list is set, on it. */
export function isServiceAddress(text: unknown): text is string {
  const url = parse(text)
  if (!url) return false
  const trusted = runtimeConfig.trustedServiceOrigins ?? []
  return trusted.length === 0 || trusted.includes(url.origin) || listed.has(url.origin) || url.origin === loginServer()
}
