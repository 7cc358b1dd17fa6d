import type { Person } from './people.ts'
import { servers } from './servers.ts'

/** What the ERP login gives the application to keep, and the phone app to hand back. */
export const erpLogin = ({ id, name, account, phone, position, driverId }: Person) => ({
  basic_info: { i_id: id, c_name: name, user_name: account, phone, remark: position },
  user_name: account,
  i_type: driverId ? '2' : '1',
  phone,
  access_token: `token-${account}`,
  ...(driverId && { driver_id: driverId, is_driver: 1 }),
})

/** `UserLoginModel`: the record of a dispatch server's user, or of its driver. */
export const dispatchUser = ({ id, account, phone, position, password, driverId }: Person, type: string) => ({
  user_name: account,
  user_id: type === '2' ? driverId : id,
  i_type: type,
  i_identity: type,
  phone,
  remark: position,
  server: '',
  password,
})

/** What the dispatch edition keeps after a login on the first server. */
export function dispatchLogin(person: Person, origin: string) {
  const [server] = servers
  const chosen = { http_address: `${origin}/service.aspx`, server_id: server.id, server_name: server.name }
  if (!person.driverId) return { ...dispatchUser(person, '1'), ...chosen }
  return { ...dispatchUser(person, '2'), ...chosen, driver_id: person.driverId, user_id: server.userId, user_text: person.account }
}
