import { expect, test } from 'vitest'
import { addressOf, signedIn } from './open'

/** What a hostile file would do on the page that shows it. */
function takeOver() {
  const reached: string[] = []
  try {
    reached.push(`login ${window.top?.localStorage.getItem('DSUserInfo')}`)
  } catch {}
  try {
    reached.push(`phone ${typeof (window.top as typeof window).hostBridge}`)
  } catch {}
  try {
    if (window.top) window.top.location.href = 'about:blank'
  } catch {}
  document.body.textContent = `${window.origin} reached: ${reached.join()}`
}

test.each([
  ['on this page’s own server', '', 'null'],
  ['elsewhere', 'http://preview.test', 'http://preview.test'],
])('a hostile file gets nowhere when the preview service stands %s', async (_where, addTaskURL, origin) => {
  const context = await signedIn('enterprise', 'wang')
  await context.route('**/config.js', async (route) => {
    const shipped = await (await route.fetch()).text()
    await route.fulfill({ contentType: 'text/javascript', body: `${shipped}\naddTaskURL = '${addTaskURL}'` })
  })
  await context.route('**/onlinePreview**', (route) =>
    route.fulfill({ contentType: 'text/html', body: `<body><script>(${takeOver})()</script>` }),
  )
  const page = await context.newPage()
  await page.goto(`${addressOf('enterprise')}#/Document_Fileopen?DXvedioPath=http://erp.test/1.html`)
  await expect.poll(() => page.locator('iframe').contentFrame().locator('body').textContent()).toBe(`${origin} reached: `)
  expect(page.url()).toContain('/Document_Fileopen')
})
