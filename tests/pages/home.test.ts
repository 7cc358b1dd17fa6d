import { expect, test } from 'vitest'
import { takePhone } from './open'

test('what others send reaches the open home, and its tabs open web views of their own', async () => {
  const { phone, screen } = await takePhone('enterprise', '李秀英')
  await screen().getByText('李秀英').waitFor()
  const count = screen().locator('nav button', { hasText: '待办' }).locator('.van-badge')
  await phone.getByLabel('消息').selectOption('待办 12 条')
  await expect
    .poll(async () => {
      await phone.getByRole('button', { name: '发送' }).click()
      return count.innerText()
    })
    .toBe('12')
  await screen().getByText('我的申请').click()
  await expect.poll(() => phone.locator('.stack').innerText()).toMatch(/我的申请\s+\/myApplication/i)
})

test('a driver’s functions open from the dispatch home', async () => {
  const { phone, screen } = await takePhone('dispatch', '刘洋')
  await screen().getByText('日平均里程(KM)').waitFor()
  await screen().getByText('地图监控').click()
  await expect.poll(() => phone.locator('.stack').innerText()).toContain('/mapMonitoring')
})
