import { type Answers, Refusal } from '../answers.ts'
import { type Person, people } from '../company/people.ts'
import { phoneOfCode, sendCode } from '../company/sms.ts'

const named = (name: unknown): Person | undefined => people.find(({ account, phone }) => name === account || name === phone)

/** Phones whose owner has just shown that they hold them: only these may set a password without the old one. */
const confirmedPhones = new Set<string>()

export const account: Answers = {
  user_login: ({ data }) => {
    const person = named(data.user_name)
    if (!person || person.password !== data.password || person.closed) throw new Refusal('账号或密码错误')
    if (data.type === '2' && !person.driverId) throw new Refusal('该账号不是司机账号')
    const { account, phone, position } = person
    const id = data.type === '2' ? person.driverId : person.id
    const user = { user_name: account, user_id: id, i_type: data.type, i_identity: 0, phone, remark: position, server: '', password: '' }
    return { UserLoginModel: user }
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
