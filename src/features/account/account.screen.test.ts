import { afterEach, expect, test, vi } from 'vitest'
import { stepBack } from '@/shell/navigation'
import { people } from '../../../stand-ins/company/people'
import { sentSms } from '../../../stand-ins/company/sms'
import { closeApp, fill, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(() => {
  vi.useRealTimers()
  closeApp()
})

const codeIn = (sms: (typeof sentSms)[number] | undefined) => /\d{6}/.exec(sms?.text ?? '')?.[0] ?? ''
const codeInLastSms = () => codeIn(sentSms.at(-1))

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
  await sees('登录即代表同意')
  // Nor from the login itself.
  fromHost('clickBack')
  expect(hostCalls.at(-1)?.name).toBe('native_goBack')
  expect(router.currentRoute.value.path).toBe('/login')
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

test.each([
  ['at another address', '?old', '1'],
  ['beside it', '', '2'],
])('a code that was right on one server sets no password on one %s', async (_, address, server_id) => {
  const http_address = `${location.origin}/service.aspx${address}`
  const login = { user_text: 'liu', password: 'wrong', server_name: '旧站', http_address, server_id }
  const host = { native_getLoginList: (type: string) => (type === '2' ? [login] : 'null') }
  const addressInfo = JSON.stringify({ _http_address_new: `${location.origin}/service.aspx`, _server_id: '1' })
  const router = await openApp('/forget-password/user-name', { edition: 'dispatch', query: { addressInfo, type: '2' }, host })
  await fill('请输入用户名', 'liu')
  await tap('下一步')
  await expect.poll(() => router.currentRoute.value.path).toBe('/forget-password/phone')
  const before = sentSms.length
  await tap('下一步')
  await expect.poll(() => sentSms.length).toBe(before + 1)
  await enterCode(codeInLastSms())
  await sees('找回密码')
  await router.push('/login')
  await tap('切为司机版')
  await expect.poll(() => document.querySelector<HTMLInputElement>('input')?.value).toBe('liu')
  await tap('登录')
  await sees('登陆失败')
  await tap('确认')
  stepBack()
  await fill('请设置6-20位新的登录密码', 'geheim7')
  await fill('请再次输入新的登录密码', 'geheim7')
  await tap('下一步')
  await expect.poll(() => router.currentRoute.value.path).toBe('/forget-password/user-name')
  expect(sent('set_password')).toEqual([])
})

test('the last step sets no password when its address was opened, nor with a code that another phone got', async () => {
  const router = await openApp('/forget-password/password', { query: { username: 'li' } })
  async function isSentBack() {
    await fill('请设置6-20位新的登录密码', 'geheim7')
    await fill('请再次输入新的登录密码', 'geheim7')
    await tap('下一步')
    await expect.poll(() => router.currentRoute.value.path).toBe('/forget-password/user-name')
  }
  await isSentBack()
  await fill('请输入用户名', 'li')
  await tap('下一步')
  await expect.poll(() => router.currentRoute.value.path).toBe('/forget-password/phone')
  const before = sentSms.length
  await router.push('/forget-password/code?username=li&phoneNum=13800000001')
  await expect.poll(() => sentSms.length).toBe(before + 1)
  await enterCode(codeInLastSms())
  await isSentBack()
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
  await fill('手机号', '139 0000 0009')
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

test.each(['broken', 'lost'] as const)('while the answer to the sending is %s no code is called wrong', async (kind) => {
  const query = { phoneNum: '13800000005', type: '验证初始手机号' }
  await openApp('/changeIPhone/sure-code', { person: 'chen', query, troubles: [{ name: 'send_message', kind }] })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await enterCode('000000')
  await vi.advanceTimersByTimeAsync(5000)
  await sees('网络异常,请稍后重试')
  expect(sent('check_code_message')).toEqual([])
  // The next try begins with empty boxes.
  await vi.advanceTimersByTimeAsync(1000)
  await expect.poll(() => document.querySelector<HTMLInputElement>('[aria-label="验证码第1位"]')?.value).toBe('')
})

test('of two SMS the second holds, also when its answer comes first', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const before = sentSms.length
  const query = { phoneNum: '13800000005', type: '验证初始手机号' }
  const troubles = [{ name: 'send_message', kind: 'late' as const, value: 500, times: 1 }]
  const router = await openApp('/changeIPhone/sure-code', { person: 'chen', query, troubles })
  await expect.poll(() => sent('send_message')).toHaveLength(1)
  vi.advanceTimersByTime(10_000)
  await tap('重新发送')
  await expect.poll(() => sentSms.length).toBe(before + 2)
  await new Promise((resolve) => setTimeout(resolve, 100)) // the late answer has to arrive
  await enterCode(codeIn(sentSms[before]))
  await expect.poll(() => router.currentRoute.value.path).toBe('/changeIPhone/change-phone')
})

test('what was stored after a step back is told, and moves nobody', async () => {
  const troubles = [
    { name: 'set_password', kind: 'late' as const, value: 200 },
    { name: 'bind_phone', kind: 'late' as const, value: 200 },
  ]
  const host = { native_getUserInfo: () => localStorage.getItem('DSUserInfo') }
  const router = await openApp('/accountInfo', { person: 'li', host, troubles })
  await tap('修改密码')
  for (const label of ['旧密码', '新密码', '确认密码']) await fill(label, '123456')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await tap('提交')
  await sees('请求中...')
  fromHost('clickBack')
  const later = () => vi.advanceTimersByTimeAsync(500).then(screenText)
  await expect.poll(later).toContain('修改成功')
  vi.useRealTimers()
  await tap('确认')
  await expect.poll(() => hostCalls.at(-1)?.name).toBe('native_changePasswordAfter')
  expect(hostCalls.map(({ name }) => name)).not.toContain('native_goBack')

  await router.push({ path: '/changeIPhone/sure-code', query: { phoneNum: '13900000001', type: '更换绑定手机号' } })
  await expect.poll(() => sentSms.at(-1)?.phone).toBe('13900000001')
  await enterCode(codeInLastSms())
  await expect.poll(() => sent('bind_phone')).toHaveLength(1)
  fromHost('clickBack')
  await sees('13800000002')
  await sees('操作成功')
  await tap('确认')
  await sees('13900000001')
})

test('nobody’s account is closed', async () => {
  await openApp('/cancellation')
  await tap('注销')
  await tap('确认')
  await sees('未获取到用户信息')
  expect(sent('SysPerson/Enabled')).toEqual([])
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
