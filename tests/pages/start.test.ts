import { test } from 'vitest'
import { addressOf, signedIn } from './open'

test('a screen that was out of reach comes when the phone is in reach again', async () => {
  const page = await (await signedIn('manager', 'wang')).newPage()
  let reached = false
  await page.route(/assets\/routes-.*\.js$/, (route) => (reached ? route.continue() : route.abort()))
  await page.goto(`${addressOf('manager')}#/home`)
  await page.getByText('页面加载失败').waitFor()
  reached = true
  await page.getByRole('button', { name: '重试' }).click()
  await page.getByText('ERP企业管理平台').waitFor()
})

test('a web view without storage shows its screens all the same', async () => {
  const page = await (await signedIn('enterprise', 'wang')).newPage()
  await page.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage']) Object.defineProperty(window, name, { value: null, configurable: true })
  })
  await page.goto(`${addressOf('enterprise')}#/wage?access_token=token-wang`)
  await page.getByText('王建国').waitFor()
})
