/*
 * Checks a login against the list of people and returns what the application keeps. The name may
 * be the account or the phone number. An unknown name and a wrong password get the same answer,
 * and a closed account is reported only once the password has matched.
 */
import { type Answers, Refusal } from '../answers.ts'
import { type Person, people } from '../company/people.ts'

/** What a login gives the application to keep, and the phone app to hand back. */
export const loginContext = ({ id, name, account, phone, position, driverId }: Person) => ({
  basic_info: { i_id: id, c_name: name, user_name: account, phone, remark: position },
  user_name: account,
  i_type: driverId ? '2' : '1',
  phone,
  access_token: `token-${account}`,
  ...(driverId && { driver_id: driverId, is_driver: 1 }),
})

export const account: Answers = {
  'Auth/AppLogin': ({ data }) => {
    const person = people.find(({ account, phone }) => data.account === account || data.account === phone)
    if (!person || person.password !== data.password) throw new Refusal('登录失败:账号或密码错误')
    if (person.closed) throw new Refusal('登录失败:账号已注销')
    return loginContext(person)
  },
}
