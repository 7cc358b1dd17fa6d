import type { BrowserContext, Page, Request } from 'playwright'
import { beforeAll, describe, expect, test } from 'vitest'
import { allRoutes } from '../all-routes'
import { addressOf, signedIn, startBrowser } from './open'

/** Until all that a page has asked for has come and was worked up; one that never rests is left after a while. */
async function settle(page: Page, underWay: Set<Request>): Promise<void> {
  for (let times = 0; times === 0 || (underWay.size > 0 && times < 40); times++)
    await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 600)))
}

/** What the user reads in place of a value that isn't there. */
function misread(): string[] {
  const fields = [...document.querySelectorAll<HTMLInputElement>('input, textarea')].flatMap((field) => [field.value, field.placeholder])
  return [document.body.innerText, ...fields].flatMap((text) => text.match(/.*(null|undefined|NaN|\[object ).*/g) ?? [])
}

/** The services' own answers, with a few rows of each list, in which no field holds anything; a refused record has none. */
function emptyFields(): void {
  const ask = window.fetch
  const fine = { result: '200', describle: '操作成功' }
  const emptied = (_: string, value: unknown) => (Array.isArray(value) ? value.slice(0, 3) : typeof value === 'object' ? value : null)
  window.fetch = async (...call) => {
    const reply = await ask(...call)
    if (!reply.headers.get('Content-Type')?.includes('json')) return reply
    const text = await reply.text()
    const { context, content } = JSON.parse(text, emptied)
    return Response.json({ head: fine, context: text.includes('"result":"200"') ? context : {}, content: { ...content, ...fine } })
  }
}

/** Opens a screen by its bare address, as the phone app may do, and tells what goes wrong. */
type Open = (path: string) => Promise<string[]>

function opener(page: Page, base: string): Open {
  let faults: string[] = []
  let opened = 0
  page.on('pageerror', (error) => faults.push(error.stack ?? String(error)))
  page.on('console', (message) => message.type() === 'error' && faults.push(`${message.text()} ${message.location().url}`))
  const underWay = new Set<Request>()
  page.on('request', (request) => underWay.add(request))
  for (const end of ['requestfinished', 'requestfailed'] as const) page.on(end as 'requestfailed', (request) => underWay.delete(request))
  return async (path) => {
    faults = []
    // Another query before the "#" makes the browser load the page anew.
    await page.goto(`${base}?${++opened}#${path}`)
    await page
      .locator('.screen > *')
      .waitFor({ state: 'attached' })
      .catch(() => faults.push('shows nothing'))
    await settle(page, underWay)
    for (const text of await page.evaluate(misread)) faults.push(`reads "${text}"`)
    return faults
  }
}

/** Screens wait up to half a second before they ask: that passes ten times as fast. */
function hurry(): void {
  const later = window.setTimeout
  window.setTimeout = ((run: TimerHandler, ms = 0, ...rest: unknown[]) => later(run, ms > 600 ? ms : ms / 10, ...rest)) as typeof later
}

/** Every service gives the same answer. */
function answerAll(reply: unknown): void {
  const text = JSON.stringify(reply)
  window.fetch = async () => new Response(text)
}

const refusal = { result: '500', describle: '服务繁忙' }
const success = { result: '200', describle: '操作成功' }
/** Somebody who may ask, and a record to ask for. */
const known = '?user_id=1004&driver_id=10000004&detaile={"detail_id":1}'
const passes: { does: string; services?: (reply: unknown) => void; reply?: object; query?: string }[] = [
  { does: 'opens' },
  { does: 'bears a refusal', services: answerAll, reply: { head: refusal, context: null, content: refusal } },
  { does: 'bears a good answer that holds nothing', services: answerAll, reply: { head: success, context: null, content: success } },
  { does: 'reads out no field that holds nothing', services: emptyFields, query: known },
]

describe.concurrent.each(allRoutes)('every screen of the %s edition', (edition, routes) => {
  let context: BrowserContext
  let pages: Open[]
  // The same pages serve all tests, since a new one compiles every script again. Editions in one browser would take its processes from each other.
  beforeAll(async () => {
    context = await signedIn(edition, 'liu', startBrowser())
    await context.addInitScript(hurry)
    pages = await Promise.all(
      Array.from({ length: Math.ceil(routes.length / 45) }, async () => opener(await context.newPage(), addressOf(edition))),
    )
  }, 120_000)

  test.sequential.each(passes)('$does', { timeout: 60_000 + routes.length * 2000 }, async ({ services, reply, query = '' }) => {
    const played = services && (await context.addInitScript(services, reply))
    const waiting = routes.map(({ path }) => path + query)
    const faults: Record<string, string[]> = {}
    const openAll = async (open: Open) => {
      for (let path = waiting.shift(); path; path = waiting.shift()) {
        const found = await open(path)
        if (found.length) faults[path] = found
      }
    }
    await Promise.all(pages.map(openAll))
    await played?.dispose()
    expect(faults).toEqual({})
  })
})
