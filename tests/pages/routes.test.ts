import type { Page, Request } from 'playwright'
import { expect, test } from 'vitest'
import type { Edition } from '@/clients/runtime-config'
import { allRoutes } from '../all-routes'
import { addressOf, signedIn } from './open'

const AT_ONCE = 4

/**
 * Opens an address in a frame that fills the page, or looks at the one that is open, and tells what the user reads
 * in place of a value that isn't there, once a screen has shown and rested for a moment.
 * Pages that come and go, and locators, whose tools each new page gets, would take as long again.
 */
async function misread(address?: string): Promise<string[]> {
  const rest = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
  if (address)
    document.body.innerHTML = `<iframe src='${address}' style="position: fixed; inset: 0; width: 100%; height: 100%; border: 0"></iframe>`
  const opened = () => document.querySelector('iframe')?.contentDocument
  for (let times = 0; !opened()?.querySelector('.screen > *'); times++) {
    if (times === 9000) return ['shows nothing']
    await rest(100)
  }
  await rest(600)
  const fields = [...(opened()?.querySelectorAll<HTMLInputElement>('input, textarea') ?? [])]
  const texts = [opened()?.body.innerText, ...fields.flatMap((field) => [field.value, field.placeholder])]
  return texts.flatMap((text) => text?.match(/.*(null|undefined|NaN|\[object ).*/g) ?? [])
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

/** Opens screens by their bare addresses, as the phone app may do, and notes by path what goes wrong. */
async function openAll(page: Page, base: string, waiting: string[], faults: Record<string, string[]>): Promise<void> {
  let path: string | undefined
  const note = (fault: string) => void (faults[path ?? ''] ??= []).push(fault)
  page.on('pageerror', (error) => note(error.stack ?? String(error)))
  page.on('console', (message) => {
    const { url } = message.location()
    // The bare script that holds the frame has no icon, which some browsers ask for.
    if (message.type() === 'error' && !url.endsWith('/favicon.ico')) note(`${message.text()} ${url}`)
  })
  const underWay = new Set<Request>()
  page.on('request', (request) => underWay.add(request))
  for (const end of ['requestfinished', 'requestfailed'] as const) page.on(end as 'requestfailed', (request) => underWay.delete(request))
  await page.goto(`${base}config.js`)
  while ((path = waiting.shift())) {
    let found = await page.evaluate(misread, `${base}#${path}`)
    // Until all that it has asked for has come and was worked up; a page that never rests is left after a while.
    for (let times = 0; underWay.size > 0 && times < 40; times++) found = await page.evaluate(misread, undefined)
    found.forEach(note)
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
  if (typeof reply === 'function') await context.addInitScript(reply as () => void)
  const faults: Record<string, string[]> = {}
  await Promise.all(Array.from({ length: AT_ONCE }, async () => openAll(await context.newPage(), addressOf(edition), paths, faults)))
  await context.close()
  return faults
}

const refusal = { result: '500', describle: '服务繁忙' }
const success = { result: '200', describle: '操作成功' }
/** Somebody who may ask, and a record to ask for. */
const known = '?user_id=1004&driver_id=10000004&detaile={"detail_id":1}'
const replies: [does: string, reply?: object, query?: string][] = [
  ['opens'],
  ['bears a refusal', { head: refusal, context: null, content: refusal }],
  ['bears a good answer that holds nothing', { head: success, context: null, content: success }],
  ['reads out no field that holds nothing', emptyFields, known],
]

for (const [does, reply, query = ''] of replies)
  for (const [edition, routes] of allRoutes)
    test(`every screen of the ${edition} edition ${does}`, { timeout: 60_000 + routes.length * 2000 }, async () => {
      const paths = routes.map(({ path }) => path + query)
      expect(await faultsOf(edition, paths, reply)).toEqual({})
    })
