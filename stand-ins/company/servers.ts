/** The dispatch servers that a user can choose from, as the downloaded list names them. */
export const servers = [
  { name: '清江公交', id: 1, userId: 9001 },
  { name: '清江公交(培训)', id: 2, userId: 9002 },
  { name: '', id: 3, userId: 9003 },
] as const

/** Ids under which drivers and people without a login ask a dispatch server. */
export const isServerUser = (id: unknown): boolean => servers.some(({ userId }) => String(userId) === String(id))

export function serverList(origin: string): string {
  const items = servers.map(({ name, id, userId }) => {
    const attributes = {
      ...(name && { server_name: name }),
      server_id: id,
      user_id: userId,
      http_address: `${origin}/old.aspx`,
      http_address_new: `${origin}/service.aspx`,
      tcp_address: '127.0.0.1',
      tcp_address_new: '127.0.0.1',
      tcp_port: 9100,
      tcp_port_new: 9101,
    }
    const text = Object.entries(attributes).map(([key, value]) => `${key}="${value}"`)
    return `  <item ${text.join(' ')}>\n    <group_item group_name="全部车辆" group_id="1"/>\n  </item>`
  })
  return `<?xml version="1.0" encoding="utf-8"?>\n<root version="1" download="">\n${items.join('\n')}\n</root>`
}
