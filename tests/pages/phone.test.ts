import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { takePhone } from './open'

/** Opens the start screen in a web view over the others. */
async function openStart(phone: Page) {
  const before = await phone.locator('iframe').count()
  await phone.getByPlaceholder('打开路径').fill('/')
  await phone.getByText('打开', { exact: true }).click()
  const view = phone.locator('iframe').nth(before)
  await view.contentFrame().locator('.start img').waitFor()
  return view.contentFrame().locator('html')
}

test('web views stand over each other, apart, and the back key closes the upper one', async () => {
  const { phone } = await takePhone('enterprise', '刘洋')
  const lower = await openStart(phone)
  await lower.evaluate(() => {
    sessionStorage.setItem('mine', '1')
    history.pushState(null, '', '#/?step=2')
  })
  const upper = await openStart(phone)
  const seen = await upper.evaluate(() => ({
    mine: sessionStorage.getItem('mine'),
    user: JSON.parse(localStorage.getItem('DSUserInfo') ?? '').basic_info.c_name,
    driver: new URLSearchParams(location.hash.split('?')[1]).get('driver_id'),
  }))
  expect(seen).toEqual({ mine: null, user: '刘洋', driver: '10000004' })

  await phone.getByRole('button', { name: '返回' }).last().click()
  await expect.poll(() => phone.locator('iframe').count()).toBe(2)
  expect(await lower.evaluate(() => [sessionStorage.getItem('mine'), location.hash])).toEqual(['1', '#/?step=2'])
})
