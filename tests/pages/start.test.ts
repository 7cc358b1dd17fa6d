import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { addressOf, browser, signedIn } from './open'

test('a screen that was out of reach comes when the phone is in reach again, with its record, and leads back', async () => {
  const context = await signedIn('enterprise', 'wang')
  const page = await context.newPage()
  const retry = () => page.getByRole('button', { name: '重试' }).click()
  let listed = false
  await page.route(/assets\/routes-.*\.js$/, (route) => (listed ? route.continue() : route.abort()))
  await page.goto(`${addressOf('enterprise')}#/menu`)
  await page.getByText('页面加载失败').waitFor()
  listed = true
  await retry()
  await page.getByText('我的常用', { exact: true }).waitFor()

  await page.evaluate(() => location.assign('#/updateLog'))
  const version = page.locator('.van-cell').first()
  const title = (await version.locator('.van-cell__title span').textContent()) ?? ''
  await context.setOffline(true)
  await version.click()
  await page.getByText('页面加载失败').waitFor()
  await context.setOffline(false)
  await retry()
  await page.getByRole('heading', { name: title }).waitFor()
  await page.goBack()
  await version.waitFor()
  await page.goBack()
  await page.getByText('我的常用', { exact: true }).waitFor()

  await context.setOffline(true)
  await page.evaluate(() => location.assign('#/wage'))
  await page.getByText('页面加载失败').waitFor()
  await context.setOffline(false)
  await retry()
  await page.getByText('王建国').waitFor()
})

test('a try to reach a screen ends with its question, and answers no other one', async () => {
  const page = await (await signedIn('enterprise', 'wang')).newPage()
  let reached = () => {}
  const inReach = new Promise<void>((resolve) => (reached = resolve))
  await page.goto(`${addressOf('enterprise')}#/cancellation`)
  await page.getByText('你提交的注销申请后').waitFor()
  await page.route(/assets\/.*\.js$/, (route) => route.abort())
  await page.evaluate(() => location.assign('#/change-password'))
  await page.getByText('页面加载失败').waitFor()
  await page.route(addressOf('enterprise'), (route) => inReach.then(() => route.continue()))
  await page.getByRole('button', { name: '重试' }).click()
  await page.getByRole('button', { name: '取消' }).click()
  await page.getByRole('button', { name: '注销', exact: true }).click()
  await page.getByText('是否确认注销账号').waitFor()
  const answer = page.waitForResponse(addressOf('enterprise'))
  reached()
  await (await answer).finished()
  // Answered by nobody else, the question still stands there.
  await page.getByRole('button', { name: '取消' }).click()
})

test('a screen that hangs shows a sign and can be tried again in the end; one that was given up asks for nothing', async () => {
  const page = await (await signedIn('enterprise', 'wang')).newPage()
  const [sign, question] = [page.locator('.screen-wait'), page.getByText('页面加载失败')]
  await page.clock.install()
  await page.goto(`${addressOf('enterprise')}#/cancellation`)
  await page.getByText('你提交的注销申请后').waitFor()
  await page.route(/assets\/.*\.js$/, () => {})
  await page.evaluate(() => location.assign('#/wage'))
  await sign.waitFor()
  await page.clock.fastForward(15_000)
  await page.evaluate(() => location.assign('#/change-password'))
  await page.clock.fastForward(15_000)
  await sign.waitFor()
  expect(await question.count()).toBe(0)
  await page.clock.fastForward(15_000)
  await question.waitFor()
  expect(await sign.count()).toBe(0)
})

test('a text whose own file got lost can be tried again, with its record', async () => {
  const page = await (await signedIn('enterprise', 'wang')).newPage()
  await page.route(/assets\/clean-html/, (route) => route.abort())
  await page.goto(`${addressOf('enterprise')}#/updateLog`)
  await page.locator('.van-cell').first().click()
  await page.getByText('页面加载失败').waitFor()
  await page.unroute(/assets\/clean-html/)
  await page.getByRole('button', { name: '重试' }).click()
  await page.getByText('首页显示今日考勤').waitFor()
})

/** Its one page is a black picture in JPEG 2000, as scanners store them. */
const SCAN = `%PDF-1.5
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 8 8]/Resources<</XObject<</Scan 4 0 R>>>>/Contents 5 0 R>>endobj
4 0 obj<</Type/XObject/Subtype/Image/Width 8/Height 8/ColorSpace/DeviceGray/BitsPerComponent 8/Filter[/ASCIIHexDecode/JPXDecode]/Length 179>>stream
ff4fff510029000000000008000000080000000000000000000000080000000800000000000000000001070101ff52000c00000001000004040001
ff5c00044040ff90000a0000000000160001ff93df8028115054a36fffd9>
endstream endobj
5 0 obj<</Length 22>>stream
8 0 0 8 0 0 cm/Scan Do
endstream endobj
trailer<</Root 1 0 R>>`

test('a scanned document isn’t left white: what decodes it stands beside the page; a damaged one says so', async () => {
  const page = await (await signedIn('manager', 'chen')).newPage()
  let body = SCAN
  await page.route(/\/Document\//, (route) => route.fulfill({ contentType: 'application/pdf', body }))
  await page.goto(`${addressOf('manager')}#/Document_Fileopen?DXvedioPath=通知.doc`)
  const drawn = page.locator('canvas[width]')
  const middle = () => drawn.evaluate((canvas: HTMLCanvasElement) => [...(canvas.getContext('2d')?.getImageData(99, 99, 1, 1).data ?? [])])
  expect(await middle()).toEqual([0, 0, 0, 255])
  body = SCAN.slice(0, 99)
  await page.reload()
  await page.getByText('文件已加密或损坏').waitFor()
})

test('a page that the phone loads anew knows whom it serves, and steps back; one that it opens afresh knows nobody', async () => {
  const page = await (await signedIn('enterprise', 'wang')).newPage()
  const version = page.locator('.van-cell').first()
  const asks = () => page.evaluate('[Server.head.user_id, serviceURL]')
  await page.goto(`${addressOf('enterprise')}#/updateLog?user_id=1001&http_address=http://bus.test/service.aspx`)
  await version.click()
  await expect.poll(() => page.url()).toContain('#/logDetails')
  const address = page.url()
  await page.reload()
  await page.getByText('日志详情').waitFor()
  // What it names is held once, however often the phone does so.
  expect(page.url()).toBe(address)
  expect(await asks()).toEqual(['1001', 'http://bus.test/service.aspx'])

  await page.route(/assets\/.*\.js$/, (route) => route.abort())
  await page.goBack()
  await page.getByText('页面加载失败').waitFor()
  await page.unroute(/assets\/.*\.js$/)
  await page.getByRole('button', { name: '重试' }).click()
  await version.waitFor()
  await page.goForward()
  await expect.poll(() => page.url()).toContain('#/logDetails')

  await page.goto('about:blank')
  await page.goto(`${addressOf('enterprise')}#/updateLog`)
  await version.waitFor()
  expect(await asks()).toEqual(['', '/service.aspx'])
})

/** A page that the phone ends hears nothing of it. */
async function endAndReload(page: Page) {
  await page.evaluate(() => document.addEventListener('visibilitychange', (event) => event.stopImmediatePropagation(), true))
  await page.reload()
}

test.each([
  ['beside a long track', async () => {}],
  ['loaded anew once more', endAndReload],
  [
    'gone back to another screen meanwhile',
    async (page: Page) => {
      await page.goBack()
      await page.locator('.van-cell').first().waitFor()
      await endAndReload(page)
      await page.locator('.van-cell').first().waitFor()
      await page.goForward()
    },
  ],
])('a page in the background keeps its record, %s', async (what, happens) => {
  const page = await (await signedIn('enterprise', 'wang')).newPage()
  await page.addInitScript(() => Object.defineProperty(document, 'hidden', { get: () => sessionStorage.getItem('elsewhere') !== null }))
  await page.goto(`${addressOf('enterprise')}#/updateLog`)
  const version = page.locator('.van-cell').first()
  const title = (await version.locator('.van-cell__title span').textContent()) ?? ''
  if (what === 'beside a long track')
    await page.evaluate(`document.querySelector('#app').__vue_app__.config.globalProperties.$router
      .push({ path: '/updateLog', query: { track: { points: 'x'.repeat(6e6) } } })`)
  await version.click()
  await page.getByRole('heading', { name: title }).waitFor()
  await page.evaluate(() => {
    sessionStorage.setItem('elsewhere', '')
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await endAndReload(page)
  await page.getByText('日志详情').waitFor()
  await happens(page)
  await page.getByRole('heading', { name: title }).waitFor({ timeout: 10_000 })
})

test('a page that is loaded anew goes on for the same user alone, and under the same settings', async () => {
  const page = await (await browser()).newPage()
  const signIn = (user_name: string, _server_id: string, driver_id?: number) =>
    page.evaluate((login) => void Object.assign(localStorage, login), {
      DSUserInfo: JSON.stringify({ user_name, driver_id }),
      DSServerMessage: JSON.stringify({ _server_id }),
    })
  const edit = () =>
    page.route(/config\.js$/, async (route) => {
      const response = await route.fetch()
      await route.fulfill({ response, body: `${await response.text()}\nserviceURL = '/edited.aspx'` })
    })
  async function loadedAnewAfter(change: () => Promise<unknown>) {
    await page.goto('about:blank')
    await page.goto(`${addressOf('enterprise')}#/cancellation?user_id=1001`)
    await page.getByText('你提交的注销申请后').waitFor()
    await page.evaluate(() => location.assign('#/cancellation'))
    await change()
    await page.reload()
    return page.evaluate('[Server.head.user_id, serviceURL]')
  }
  expect(await loadedAnewAfter(() => signIn('wang', '1'))).toEqual(['1001', '/service.aspx'])
  expect(await loadedAnewAfter(() => signIn('li', '1'))).toEqual(['', '/service.aspx'])
  expect(await loadedAnewAfter(() => signIn('li', '2'))).toEqual(['', '/service.aspx'])
  expect(await loadedAnewAfter(() => signIn('li', '2', 5))).toEqual(['', '/service.aspx'])
  expect(await loadedAnewAfter(edit)).toEqual(['', '/edited.aspx'])
})

test('a web view without storage shows its screens all the same', async () => {
  const page = await (await signedIn('enterprise', 'wang')).newPage()
  await page.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage']) Object.defineProperty(window, name, { value: null, configurable: true })
  })
  await page.goto(`${addressOf('enterprise')}#/wage?access_token=token-wang`)
  await page.getByText('王建国').waitFor()
})
