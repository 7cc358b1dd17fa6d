import { expect, test } from 'vitest'
import { takePhone } from './open'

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
