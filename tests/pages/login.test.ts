import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { addressOf, browser, signedIn, takePhone } from './open'

/** The code in the last SMS, be it to anybody or to one phone. */
async function codeSent(page: Page, to = ''): Promise<string | undefined> {
  const { sms } = await (await page.request.get(new URL('/stand-ins', page.url()).href)).json()
  const last = sms.findLast(({ phone }: { phone: string }) => phone.includes(to))
  return /\d{6}/.exec(last?.text)?.[0]
}

test('somebody signs in, comes home and leaves; the next one sees nothing of them', async () => {
  const { phone, screen } = await takePhone('enterprise')
  const signIn = async (account: string) => {
    await screen().getByPlaceholder('用户名/手机号').fill(account)
    await screen().getByPlaceholder('登录密码').fill('123456')
    await screen().getByText('阅读并同意').click()
    await screen().getByText('登录', { exact: true }).click()
  }
  await signIn('wang')
  await screen().getByText('王建国').waitFor()
  await phone.getByPlaceholder('打开路径').fill('/user-center')
  await phone.getByText('打开', { exact: true }).click()
  await screen().getByText('退出').click()

  await expect.poll(() => screen().getByPlaceholder('用户名/手机号').inputValue()).toBe('wang')
  await signIn('li')
  await screen().getByText('李秀英').waitFor()
  const kept = await phone.evaluate(() => JSON.stringify(localStorage))
  expect(kept).toContain('李秀英')
  expect(kept).not.toContain('王建国')
})

test('a dispatcher picks a server to sign in', async () => {
  const { screen } = await takePhone('dispatch')
  await screen().getByPlaceholder('用户名/手机号').fill('zhang')
  await screen().getByPlaceholder('登录密码').fill('123456')
  await screen().getByPlaceholder('请选择服务器').click()
  await screen().getByText('确认').click()
  await screen().getByText('登录', { exact: true }).click()
  await screen().getByText('公交调度云平台').waitFor()
})

test.each(['enterprise', 'manager', 'dispatch'] as const)(
  '%s: a forgotten password is set though the phone loads each step anew',
  async (edition) => {
    const page = await (await browser()).newPage()
    const { origin } = new URL(addressOf(edition))
    const asked: unknown[] = []
    page.on('request', (request) => {
      const { searchParams } = new URL(request.url())
      const { head } = JSON.parse(searchParams.get('req') ?? '{}')
      if (head) asked.push([head.cmd, head.server_id, searchParams.get('branch')])
    })
    const next = () => page.getByRole('button', { name: '下一步' }).click()
    const enterCode = (code = '') => page.getByLabel('验证码第1位').fill(code)
    const server = new URLSearchParams({ server_id: '2', http_address: `${origin}/service.aspx?branch=2` })

    await page.goto(`${addressOf(edition)}#/forget-password/user-name?${server}`)
    await page.getByPlaceholder('请输入用户名').fill('chen')
    await next()
    await expect.poll(() => page.url()).toContain('#/forget-password/phone')
    await page.reload()
    await next()
    await enterCode('000000')
    await page.getByText('验证码错误').waitFor()
    const code = await codeSent(page)
    await page.reload()
    // The code that the user has just read still holds: no other SMS goes out.
    await enterCode(code)
    await page.getByPlaceholder('再次输入').waitFor()
    await page.reload()
    await page.getByPlaceholder('请设置').fill('123456')
    await page.getByPlaceholder('再次输入').fill('123456')
    await next()
    await page.getByText('修改成功').waitFor()
    const commands = ['get_phone_number', 'send_message', 'check_code_message', 'check_code_message', 'set_password']
    expect(asked).toEqual(commands.map((cmd) => [cmd, '2', '2']))
  },
)

test('another phone gets a code of its own, also when the page was loaded anew on the way to it', async () => {
  const page = await (await signedIn('enterprise', 'wang')).newPage()
  await page.goto(`${addressOf('enterprise')}#/changeIPhone/sure-code?phoneNum=13800000001&type=验证初始手机号`)
  await expect.poll(() => codeSent(page, '13800000001')).toBeDefined()
  await page.route(/assets\/.*\.js$/, (route) => route.abort())
  await page.getByLabel('验证码第1位').fill((await codeSent(page, '13800000001')) ?? '')
  await page.getByText('页面加载失败').waitFor()
  await page.unroute(/assets\/.*\.js$/)
  await page.getByRole('button', { name: '重试' }).click()
  await page.getByLabel('手机号').fill('13900000002')
  await page.getByRole('button', { name: '更换手机号' }).click()
  await expect.poll(() => codeSent(page, '13900000002')).toBeDefined()
})
