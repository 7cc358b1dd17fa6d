import { expect, test } from 'vitest'
import { takePhone } from './open'

test('a function put among one’s own opens in a web view of its own, also after a new start', async () => {
  const { phone, screen } = await takePhone('enterprise', '王建国')
  await phone.getByRole('button', { name: '功能列表' }).click()
  await screen().getByText('编辑').click()
  await screen().getByLabel('添加工资条').click()
  const stored = phone.waitForResponse(/AddCommonUse/)
  await screen().getByText('完成').click()
  await stored

  await phone.getByRole('button', { name: '王建国' }).click()
  await phone.getByRole('button', { name: '功能列表' }).click()
  const common = screen().locator('section', { hasText: '我的常用' })
  await common.getByText('工资条').click()
  await expect.poll(() => phone.locator('.stack').innerText()).toMatch(/功能列表\s+\/menu\s+工资条\s+\/wage/)
})
