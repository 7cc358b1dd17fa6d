import { type Answers, Refusal } from '../answers.ts'
import { dispatchUser } from '../company/login-context.ts'
import { people } from '../company/people.ts'

export const account: Answers = {
  user_login: ({ data }) => {
    const driver = data.type === '2'
    const person = people.find(
      ({ account, phone, driverId }) => [account, phone, String(driverId)].includes(data.user_name) && (!driver || driverId),
    )
    if (!person || person.closed || person.password !== data.password) throw new Refusal('用户名或密码错误')
    return { UserLoginModel: dispatchUser(person, data.type) }
  },
}
