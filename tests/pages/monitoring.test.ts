import { expect, test } from 'vitest'
import { takePhone } from './open'

test('a dispatcher picks a line, sees its vehicles on the map and writes to one of them', async () => {
  const { phone, screen } = await takePhone('enterprise', '张伟')
  await phone.getByPlaceholder('打开路径').fill('/mapMonitoring')
  await phone.getByText('打开', { exact: true }).click()
  await screen().getByText('点击搜索车辆').click()
  await screen().getByText('第一分公司').click()
  await screen().getByRole('checkbox', { name: '1路' }).click()
  await screen().getByText('确认', { exact: true }).click()
  await screen().getByText('列表模式 (6)').waitFor()
  await screen().getByText('地图模式').click()
  await screen().locator('[data-key^="1006"]').first().waitFor()
  await screen().locator('[data-name]').waitFor()

  await screen().getByText('列表模式').click()
  await screen().getByText('短信').nth(1).click()
  await expect.poll(() => screen().getByPlaceholder('请选择车辆').inputValue()).toBe('赣C·01002D')
})
