import { type Answers, Refusal } from '../answers.ts'
import { type Person, people } from '../company/people.ts'
import { servers } from '../company/servers.ts'
import { phoneOfCode, sendCode } from '../company/sms.ts'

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

const named = (name: unknown): Person | undefined =>
  people.find(({ account, phone, driverId }) => [account, phone, String(driverId)].includes(String(name)))

/** Phones whose owner has just shown that they hold them: only these may set a password without the old one. */
const confirmedPhones = new Set<string>()

export const account: Answers = {
  user_login: ({ data }) => {
    const person = named(data.user_name)
    if (!person || person.closed || person.password !== data.password || (data.type === '2' && !person.driverId))
      throw new Refusal('用户名或密码错误')
    return { UserLoginModel: userModel(person, data.type) }
  },
  get_phone_number: ({ data }) => {
    const person = named(data.user_name)
    if (!person) throw new Refusal('用户不存在', '400')
    return { phone: person.phone }
  },
  send_message: ({ data }) => {
    if (!/^1\d{10}$/.test(data.phone)) return { MessageCode: { code: 50001, message: '手机号不正确' } }
    return { MessageCode: { code: 200, message: sendCode(data.phone) } }
  },
  check_code_message: ({ data }) => {
    const phone = phoneOfCode(data.msg_id, data.code)
    if (!phone) throw new Refusal('验证码错误或已失效')
    confirmedPhones.add(phone)
  },
  set_password: ({ data }) => {
    const person = named(data.user_name)
    if (!person) throw new Refusal('用户不存在')
    if (data.old_password ? data.old_password !== person.password : !confirmedPhones.delete(person.phone)) throw new Refusal('旧密码错误')
    person.password = data.new_password
  },
  bind_phone: ({ data }) => {
    const person = named(data.user_name)
    if (!person || !confirmedPhones.delete(data.phone)) throw new Refusal('绑定失败')
    if (people.filter(({ phone }) => phone === data.phone).length >= 5) throw new Refusal('该手机号绑定的账号已达上限')
    person.phone = data.phone
  },
}
