import type { Page, Request } from 'playwright'
import { expect, test } from 'vitest'
import type { Edition } from '@/clients/runtime-config'
import { allRoutes } from '../all-routes'
import { addressOf, signedIn } from './open'

const AT_ONCE = 6

/** Until all that a page has asked for has come and was worked up; one that never rests is left after a while. */
async function settle(page: Page, underWay: Set<Request>): Promise<void> {
  for (let times = 0; times === 0 || (underWay.size > 0 && times < 40); times++)
    await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 600)))
}

/** Opens screens by their bare addresses, as the phone app may do, and notes by path what goes wrong. */
async function openAll(page: Page, base: string, waiting: string[], faults: Record<string, string[]>): Promise<void> {
  let path: string | undefined
  const note = (fault: string) => void (faults[path ?? ''] ??= []).push(fault)
  page.on('pageerror', (error) => note(error.stack ?? String(error)))
  page.on('console', (message) => message.type() === 'error' && note(`${message.text()} ${message.location().url}`))
  const underWay = new Set<Request>()
  page.on('request', (request) => underWay.add(request))
  for (const end of ['requestfinished', 'requestfailed'] as const) page.on(end as 'requestfailed', (request) => underWay.delete(request))
  while ((path = waiting.shift())) {
    // Another query before the "#" makes the browser load the page anew.
    await page.goto(`${base}?${waiting.length}#${path}`)
    await page
      .locator('.screen > *')
      .waitFor({ state: 'attached' })
      .catch(() => note('shows nothing'))
    await settle(page, underWay)
  }
}

async function faultsOf(edition: Edition, paths: string[], reply: object | undefined): Promise<Record<string, string[]>> {
  const context = await signedIn(edition, 'liu')
  await context.addInitScript((text) => {
    // Screens wait up to half a second before they ask: that passes ten times as fast.
    const later = window.setTimeout
    window.setTimeout = ((run: TimerHandler, ms = 0, ...rest: unknown[]) => later(run, ms > 600 ? ms : ms / 10, ...rest)) as typeof later
    if (text) window.fetch = async () => new Response(text)
  }, JSON.stringify(reply))
  const faults: Record<string, string[]> = {}
  await Promise.all(Array.from({ length: AT_ONCE }, async () => openAll(await context.newPage(), addressOf(edition), paths, faults)))
  await context.close()
  return faults
}

const refusal = { result: '500', describle: '服务繁忙' }
const success = { result: '200', describle: '操作成功' }
const replies: [does: string, reply?: object][] = [
  ['opens'],
  ['bears a refusal', { head: refusal, context: null, content: refusal }],
  ['bears a good answer that holds nothing', { head: success, context: null, content: success }],
]

for (const [does, reply] of replies)
  for (const [edition, routes] of allRoutes)
    test(`every screen of the ${edition} edition ${does}`, { timeout: 60_000 + routes.length * 2000 }, async () => {
      const paths = routes.map(({ path }) => path)
      expect(await faultsOf(edition, paths, reply)).toEqual({})
    })
