import { type Answers, Refusal } from '../answers.ts'
import { type Person, people } from '../company/people.ts'
import { servers } from '../company/servers.ts'

/** `UserLoginModel`: somebody's record as a user ("1") or as a driver ("2") of a dispatch server. */
const userModel = ({ id, account, phone, position, password, driverId }: Person, type: string) => ({
  user_name: account,
  user_id: type === '2' ? driverId : id,
  i_type: type,
  i_identity: type,
  phone,
  remark: position,
  server: '',
  password,
})

/** What the dispatch edition keeps after a login on the first server: a driver's user id is the server's own. */
export function dispatchContext(person: Person, origin: string) {
  const [{ id, name, userId }] = servers
  const server = { http_address: `${origin}/service.aspx`, server_id: id, server_name: name }
  if (!person.driverId) return { ...userModel(person, '1'), ...server }
  return { ...userModel(person, '2'), ...server, driver_id: person.driverId, user_id: userId, user_text: person.account }
}

export const account: Answers = {
  user_login: ({ data }) => {
    const person = people.find(
      ({ account, phone, driverId }) => [account, phone, String(driverId)].includes(data.user_name) && (data.type !== '2' || driverId),
    )
    if (!person || person.closed || person.password !== data.password) throw new Refusal('用户名或密码错误')
    return { UserLoginModel: userModel(person, data.type) }
  },
}
