import { type Answers, Refusal } from '../answers.ts'
import { erpLogin } from '../company/login-context.ts'
import { menuOf } from '../company/menu.ts'
import { type Person, people } from '../company/people.ts'

export const account: Answers = {
  'Auth/AppLogin': ({ data }) => {
    const person = people.find(({ account, phone }) => data.account === account || data.account === phone)
    if (!person || person.password !== data.password) throw new Refusal('登录失败:账号或密码错误')
    if (person.closed) throw new Refusal('登录失败:账号已注销')
    return erpLogin(person)
  },
  'SysMenu/GetMenuRecords': ({ person }) => menuOf(person as Person),
}
