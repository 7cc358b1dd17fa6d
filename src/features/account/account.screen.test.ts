import { afterEach, expect, test } from 'vitest'
import { people } from '../../../stand-ins/company/people'
import { sentSms } from '../../../stand-ins/company/sms'
import { closeApp, fill, fromHost, hostCalls, openApp, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

const codeInLastSms = () => /\d{6}/.exec(sentSms.at(-1)?.text ?? '')?.[0] ?? ''

async function enterCode(code: string): Promise<void> {
  await expect.poll(() => document.querySelector('[aria-label="验证码第1位"]')).toBeTruthy()
  const box = document.querySelector<HTMLInputElement>('[aria-label="验证码第1位"]')
  if (!box) return
  box.value = code
  box.dispatchEvent(new Event('input', { bubbles: true }))
}

test('a forgotten password is set with the code that the phone got', async () => {
  const router = await openApp('/forget-password/user-name', { edition: 'dispatch', query: { type: '2' } })
  await fill('请输入用户名', 'liu')
  await tap('下一步')
  await sees('验证手机号')
  await expect.poll(() => document.querySelector<HTMLInputElement>('input[readonly]')?.value).toBe('13800000004')
  await tap('下一步')
  await expect.poll(() => sent('send_message')).toEqual([{ phone: '13800000004' }])
  await expect.poll(codeInLastSms).toHaveLength(6)
  await enterCode(codeInLastSms())
  await fill('请设置6-20位新的登录密码', 'geheim7')
  await fill('请再次输入新的登录密码', 'geheim7')
  await tap('下一步')
  await sees('修改成功')
  expect(people.find(({ account }) => account === 'liu')?.password).toBe('geheim7')
  // The back key closes the message as its button does: no step back to a code that has been used.
  fromHost('clickBack')
  await expect.poll(() => router.currentRoute.value.path).toBe('/login')
  expect(sent('send_message')).toHaveLength(1)
})

test('an answer that comes when its step has been left opens nothing', async () => {
  const router = await openApp('/login', { edition: 'dispatch', troubles: [{ name: 'get_phone_number', kind: 'late', value: 200 }] })
  await router.push('/forget-password/user-name')
  await fill('请输入用户名', 'liu')
  await tap('下一步')
  fromHost('clickBack')
  await sees('登录')
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(router.currentRoute.value.path).toBe('/login')
})

test('the last step opened by its address sets no password', async () => {
  const router = await openApp('/forget-password/password', { query: { username: 'li' } })
  await fill('请设置6-20位新的登录密码', 'geheim7')
  await fill('请再次输入新的登录密码', 'geheim7')
  await tap('下一步')
  await expect.poll(() => router.currentRoute.value.path).toBe('/forget-password/user-name')
  expect(sent('set_password')).toEqual([])
})

test('a bound phone is verified, then changed; the phone app learns the new number', async () => {
  const router = await openApp('/accountInfo', { person: 'chen' })
  await sees('chen')
  await tap('手机号')
  await tap('更换手机号')
  await expect.poll(() => sent('send_message').length).toBe(1)
  await enterCode(codeInLastSms())
  await expect.poll(() => router.currentRoute.value.query.disabled).toBe('true')
  await fill('手机号', '13900000009')
  await tap('更换手机号')
  await expect.poll(() => sent('send_message')).toEqual([{ phone: '13800000005' }, { phone: '13900000009' }])
  await expect.poll(() => sentSms.at(-1)?.phone).toBe('13900000009')
  await enterCode(codeInLastSms())
  await sees('操作成功')
  await tap('确认')
  await expect.poll(() => router.currentRoute.value.path).toBe('/accountInfo')
  const record = hostCalls.find(({ name }) => name === 'native_getLogin')?.data
  expect(JSON.parse(String(record))).toMatchObject({ phone: '13900000009', user_name: 'chen' })
})

test('a phone app that holds no more than the account takes nothing from the login', async () => {
  await openApp('/accountInfo', { person: 'li', host: { native_getUserInfo: { user_name: 'other', phone: '1' } } })
  await sees('li')
  await new Promise((resolve) => setTimeout(resolve, 400))
  await sees('13800000002')
  expect(localStorage.getItem('DSUserInfo')).toContain('basic_info')
})

test('a wrong code empties the boxes after a second', async () => {
  await openApp('/changeIPhone/sure-code', { person: 'chen', query: { phoneNum: '13800000005', type: '验证初始手机号' } })
  await enterCode('000000')
  await sees('验证码错误')
  await tap('确认')
  await expect.poll(() => document.querySelector<HTMLInputElement>('[aria-label="验证码第1位"]')?.value).toBe('')
})

test('without an answer to the sending no code is called wrong', async () => {
  const query = { phoneNum: '13800000005', type: '验证初始手机号' }
  await openApp('/changeIPhone/sure-code', { person: 'chen', query, troubles: [{ name: 'send_message', kind: 'broken' }] })
  await enterCode('000000')
  await sees('网络异常,请稍后重试')
  expect(sent('check_code_message')).toEqual([])
})

test('closing an account asks first, and tells the phone', async () => {
  await openApp('/cancellation', { person: 'zhang' })
  await tap('注销')
  await sees('是否确认注销账号')
  await tap('确认')
  await sees('注销成功')
  expect(sent('SysPerson/Enabled')).toMatchObject([{ context: [1003] }])
  expect(hostCalls.at(-1)?.name).toBe('cancellation_signOut')
})
