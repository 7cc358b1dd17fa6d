import { afterEach, expect, test, vi } from 'vitest'
import { AccountCommandClient } from '@/clients/dispatch/account'
import { AuthApi } from '@/clients/erp/auth'
import { runtimeConfig } from '@/clients/runtime-config'
import { stepBack } from '@/shell/navigation'
import { erpAnswers } from '../../../../stand-ins/erp'
import { closeApp, fill, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(() => {
  vi.restoreAllMocks()
  closeApp()
})
const told = (name: string) => hostCalls.filter((call) => call.name === name).map((call) => call.data)

test('the enterprise edition asks for consent first, then for both texts', async () => {
  await openApp('/login')
  await tap('登录')
  await sees('请仔细阅读隐私、服务协议并勾选后登录')
  await tap('阅读并同意')
  await tap('登录')
  await sees('账号或密码为空')
  expect(sent('Auth/AppLogin')).toEqual([])
})

test('a refusal shows its reason alone and keeps the fields', async () => {
  await openApp('/login', { host: { native_getLoginList: 'null' } })
  await tap('阅读并同意')
  await fill('用户名/手机号', 'wang')
  await fill('登录密码', 'wrong')
  await tap('登录')
  await sees('账号或密码错误')
  expect(screenText()).not.toContain('登录失败:')
  expect(localStorage.getItem('DSUserInfo')).toBeNull()
})

test('a login keeps the context, the rights of this user alone, and tells the phone', async () => {
  // The phone says what it is before it names its logins, since a login tells that too.
  let remember = (_: object) => {}
  const remembered = new Promise<object>((resolve) => (remember = resolve))
  const device = {
    toJSON() {
      remember([{ account: 'li', password: '123456', server_id: '' }])
      return { brand: '甲', model: 'A1', system_version: '12' }
    },
  }
  await openApp('/login', { host: { native_getLoginList: remembered, native_GetDeviceTypeName: device } })
  localStorage.setItem('setsidebarMain', '{"13010070":{"code":"13010070","funcs":[{"key":"del"}]}}')
  await expect.poll(() => document.querySelector<HTMLInputElement>('input')?.value).toBe('li')
  await tap('阅读并同意')
  await tap('登录')
  await sees('登录成功')
  expect(sent('Auth/AppLogin')).toMatchObject([{ account: 'li', version: '型号甲A1系统版本12' }])
  expect(runtimeConfig.access_token).toBe('token-li')
  expect(JSON.parse(String(told('native_getPassword')[0]))).toMatchObject({ account: 'li', remember: true })
  await expect.poll(() => told('native_SetInfoToAPP').length).toBe(2)
  expect(localStorage.getItem('setsidebarMain')).not.toContain('"del"')
})

test('a remembered password goes when a letter of its account is deleted, and what is typed early stays', async () => {
  const login = { account: 'li', password: '123456' }
  const texts = () => [...document.querySelectorAll('input')].map((input) => input.value)
  // A keyboard on the screen may name no key, and only compose a shorter word.
  for (const composed of [false, true]) {
    await openApp('/login', { host: { native_getLoginList: [login] } })
    await expect.poll(texts).toEqual(['li', '123456'])
    const input = document.querySelector('input')
    if (composed) input?.dispatchEvent(new Event('compositionstart'))
    await fill('用户名/手机号', 'l')
    if (composed) input?.dispatchEvent(new Event('compositionend'))
    await expect.poll(texts).toEqual(['l', ''])
  }

  await openApp('/login', { host: { native_getLoginList: [login] } })
  await fill('用户名/手机号', 'wang')
  await expect.poll(() => told('native_getLoginList').length).toBe(1)
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(texts()).toEqual(['wang', ''])
})

test('a refused menu leaves nobody the rights of the user before', async () => {
  await openApp('/login', { host: { native_getLoginList: 'null' }, troubles: [{ name: 'GetMenuRecords', kind: 'refused' }] })
  localStorage.setItem('setsidebarMain', '{"13010070":{"code":"13010070","funcs":[{"key":"del"}]}}')
  await tap('阅读并同意')
  await fill('用户名/手机号', 'li')
  await fill('登录密码', '123456')
  await tap('登录')
  await sees('登录成功')
  expect(localStorage.getItem('setsidebarMain')).toBe('{}')
})

test('late rights are kept for the login that stands alone', async () => {
  const rights = erpAnswers['SysMenu/GetMenuRecords']
  let answer = () => {}
  const late = new Promise<void>((resolve) => (answer = resolve))
  vi.spyOn(erpAnswers, 'SysMenu/GetMenuRecords').mockImplementationOnce((ask) => late.then(() => rights?.(ask)))
  await openApp('/login', { host: { native_getLoginList: 'null' } })
  await tap('阅读并同意')
  for (const account of ['wang', 'liu']) {
    await fill('用户名/手机号', account)
    await fill('登录密码', '123456')
    await tap('登录')
    await expect.poll(() => runtimeConfig.access_token).toBe(`token-${account}`)
  }
  await expect.poll(() => told('native_SetInfoToAPP').length).toBe(2)
  const own = localStorage.getItem('setsidebarMain')
  answer()
  await new Promise((resolve) => setTimeout(resolve, 400))
  expect([told('native_SetInfoToAPP').length, localStorage.getItem('setsidebarMain')]).toEqual([2, own])
})

test('a full store keeps nobody from signing in, and nothing of the user before', async () => {
  await openApp('/login', { person: 'wang', host: { native_getLoginList: 'null' } })
  localStorage.setItem('dd_driver_id', '77')
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  await tap('阅读并同意')
  await fill('用户名/手机号', 'liu')
  await fill('登录密码', '123456')
  await tap('登录')
  await expect.poll(() => told('native_getPassword').length).toBe(1)
  vi.restoreAllMocks()
  expect([localStorage.getItem('DSUserInfo'), localStorage.getItem('dd_driver_id')]).toEqual([null, null])
})

test('who signs in on a page where somebody has worked meets nothing of theirs', async () => {
  const query = { access_token: 'token-wang' }
  const router = await openApp('/home', { person: 'wang', query, host: { native_getLoginList: 'null' } })
  await sees('王建国')
  await router.push('/login')
  await tap('阅读并同意')
  await fill('用户名/手机号', 'li')
  await fill('登录密码', '123456')
  await tap('登录')
  await sees('登录成功')
  await router.push('/home')
  await sees('李秀英')
  expect(screenText()).not.toContain('王建国')
  // Nor does a step back to an address from before bring back its token.
  router.go(-2)
  await expect.poll(() => router.currentRoute.value.query).toMatchObject(query)
  expect(runtimeConfig.access_token).toBe('token-li')
})

test('the manager edition signs in without consent and hands over the plain driver id', async () => {
  const query = { access_token: 'of the user before' }
  await openApp('/login', { edition: 'manager', query, host: { native_getLoginList: 'null' } })
  await fill('用户名/手机号', 'liu')
  await fill('登录密码', '123456')
  await tap('登录')
  await sees('登录成功')
  expect(runtimeConfig.access_token).toBe('token-liu')
  expect(localStorage.getItem('dd_driver_id')).toBe('10000004')
  expect(JSON.parse(String(told('native_getPassword')[0]))).toEqual({ account: 'liu', password: '123456', server_id: '' })
})

test('a driver signs in on the server of a remembered login; the storage of others goes', async () => {
  const login = {
    user_text: 'liu',
    password: '123456',
    server_name: '旧站',
    http_address: `${location.origin}/service.aspx`,
    server_id: '9',
  }
  await openApp('/login', { edition: 'dispatch', host: { native_getLoginList: (type: string) => (type === '2' ? [login] : 'null') } })
  localStorage.setItem('DSMapSetting', 'of somebody else')
  await tap('切为司机版')
  await expect.poll(() => document.querySelector<HTMLInputElement>('input')?.value).toBe('liu')
  await tap('登录')
  await sees('登录成功')
  await expect.poll(() => told('native_saveUserInfo').length).toBe(1)
  expect(JSON.parse(localStorage.getItem('DSUserInfo') ?? '')).toMatchObject({ driver_id: 10000004, user_text: 'liu', server_id: '9' })
  expect(localStorage.getItem('DSMapSetting')).toBeNull()
})

test('a driver who signs in before the server list has come waits for the id that it alone has', async () => {
  const login = {
    user_text: 'liu',
    password: '123456',
    server_name: '清江公交',
    http_address: `${location.origin}/service.aspx`,
    server_id: '1',
  }
  await openApp('/login', {
    edition: 'dispatch',
    host: { native_getLoginList: (type: string) => (type === '2' ? [login] : 'null') },
    troubles: [{ name: 'server_address', kind: 'late', value: 500 }],
  })
  await tap('切为司机版')
  await expect.poll(() => document.querySelector<HTMLInputElement>('input')?.value).toBe('liu')
  await tap('登录')
  await expect.poll(() => told('native_saveUserInfo').length).toBe(1)
  expect(JSON.parse(String(told('native_saveUserInfo')[0]))).toMatchObject({ driver_id: 10000004, user_id: '9001' })
})

test('a login outlives a step back, but not the next login', async () => {
  const answers: ((user_name: string) => void)[] = []
  vi.spyOn(AccountCommandClient, 'user_login').mockImplementation(
    () =>
      new Promise((resolve) =>
        answers.push((user_name) => resolve({ content: { result: '200', UserLoginModel: { user_name } } } as never)),
      ),
  )
  const login = { user_name: 'li', password: '1', server_name: '旧站', http_address: `${location.origin}/service.aspx`, server_id: '9' }
  const router = await openApp('/forget-password/user-name', { edition: 'dispatch', host: { native_getLoginList: [login] } })
  const users = () => told('native_saveUserInfo').map((context) => JSON.parse(String(context)).user_name)
  async function signIn() {
    await router.push('/login')
    await holds('请选择服务器', '旧站')
    await tap('登录')
    await sees('正在登陆...')
  }
  const goBack = async () => {
    stepBack()
    await sees('重置密码')
    // Until the login has slid out, its fields would be taken for those of the next one.
    await expect.poll(() => document.querySelectorAll('.screen').length).toBe(1)
  }
  await signIn()
  await goBack()
  await signIn()
  answers[1]?.('li')
  await expect.poll(users).toEqual(['li'])
  answers[0]?.('wang')
  await new Promise((resolve) => setTimeout(resolve, 400))
  expect(users()).toEqual(['li'])

  await signIn()
  await goBack()
  answers[2]?.('zhang')
  await expect.poll(users).toEqual(['li', 'zhang'])
})

test('a password is recovered on the server that was chosen, or not at all', async () => {
  const login = { user_text: 'liu', password: '', server_name: '清江公交' }
  const host = { native_getLoginList: (type: string) => (type === '2' ? [login] : 'null') }
  const troubles = [{ name: 'server_address', kind: 'broken' as const, times: 2 }]
  const router = await openApp('/login', { edition: 'dispatch', host, troubles })
  await tap('切为司机版')
  await holds('请选择服务器', '清江公交')
  await tap('忘记密码')
  await sees('请重新选择服务器!')
  expect(router.currentRoute.value.path).toBe('/login')
  await tap('忘记密码')
  await sees('重置密码')
  expect(runtimeConfig.Server.head).toMatchObject({ server_id: '1', user_id: '9001' })
  await router.push({ path: '/forget-password/user-name', query: { addressInfo: '{"_http_address_new":"file:///x"}' } })
  await expect.poll(() => router.currentRoute.value.path).toBe('/login')
})

test('a server picked before the phone app says that it remembers nobody stays', async () => {
  let answer = (_: string) => {}
  const late = new Promise<string>((resolve) => (answer = resolve))
  await openApp('/login', { edition: 'dispatch', host: { native_getLoginList: late } })
  document.querySelector<HTMLElement>('[placeholder=请选择服务器]')?.click()
  await tap('确认')
  await holds('请选择服务器', '清江公交')
  answer('null')
  await new Promise((resolve) => setTimeout(resolve, 50))
  await holds('请选择服务器', '清江公交')
})

test('a login that doesn’t say who has signed in is none', async () => {
  vi.spyOn(AuthApi, 'Auth/AppLogin').mockResolvedValue({ head: { result: '200', describle: '' }, context: {} as never })
  await openApp('/login', { edition: 'manager', host: { native_getLoginList: 'null' } })
  await fill('用户名/手机号', 'li')
  await fill('登录密码', '123456')
  await tap('登录')
  await sees('操作失败')
  expect(screenText()).not.toContain('登录成功')
})

test('a remembered login finds the server that it names, though the list comes later', async () => {
  const login = { user_name: 'zhang', password: '123456', server_name: '清江公交' }
  await openApp('/login', {
    edition: 'dispatch',
    host: { native_getLoginList: [login] },
    troubles: [{ name: 'server_address', kind: 'late', value: 100 }],
  })
  await expect.poll(() => told('native_saveServer').length).toBe(1)
  await tap('登录')
  await sees('登录成功')
})

test('a server list that got lost is fetched again when it is wanted', async () => {
  await openApp('/login', { edition: 'dispatch', troubles: [{ name: 'server_address', kind: 'broken', times: 1 }] })
  await expect.poll(() => sent('/app_test/server_address.xml').length).toBe(1)
  document.querySelector<HTMLElement>('[placeholder=请选择服务器]')?.click()
  await sees('清江公交')
})

test('a server that is only a label can be picked, but not signed in to', async () => {
  await openApp('/login', {
    edition: 'dispatch',
    host: { native_getLoginList: [{ user_name: 'li', password: '1', server_name: '未知站' }] },
  })
  await expect.poll(() => document.querySelector<HTMLInputElement>('input')?.value).toBe('li')
  await tap('登录')
  await sees('请重新选择服务器!')
  expect(sent('user_login')).toEqual([])
})
