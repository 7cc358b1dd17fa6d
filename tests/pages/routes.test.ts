import type { BrowserContext, Page } from 'playwright'
import { expect, test } from 'vitest'
import type { Edition } from '@/clients/runtime-config'
import type { RouteEntry } from '@/shell/route-entry'
import { allRoutes } from '../all-routes'
import { addressOf, signedIn } from './open'

const AT_ONCE = 6

/** Opens screens by their bare addresses, as the phone app may do, and notes by path what goes wrong. */
async function openAll(page: Page, base: string, waiting: string[], faults: Record<string, string[]>): Promise<void> {
  let path: string | undefined
  const note = (fault: string) => void (faults[path ?? ''] ??= []).push(fault)
  page.on('pageerror', (error) => note(error.stack ?? String(error)))
  page.on('console', (message) => message.type() === 'error' && note(`${message.text()} ${message.location().url}`))
  while ((path = waiting.shift())) {
    // Another query before the "#" makes the browser load the page anew.
    await page.goto(`${base}?${waiting.length}#${path}`)
    await page
      .locator('.screen > *')
      .waitFor({ state: 'attached' })
      .catch(() => note('shows nothing'))
    await page.waitForTimeout(200)
  }
}

async function faultsOf(context: BrowserContext, edition: Edition, routes: RouteEntry[]): Promise<Record<string, string[]>> {
  const waiting = routes.map(({ path }) => path)
  const faults: Record<string, string[]> = {}
  await Promise.all(Array.from({ length: AT_ONCE }, async () => openAll(await context.newPage(), addressOf(edition), waiting, faults)))
  return faults
}

test.each(allRoutes)('every screen of the %s edition opens', { timeout: 300_000 }, async (edition, routes) => {
  expect(await faultsOf(await signedIn(edition, 'liu'), edition, routes)).toEqual({})
})

test.each(allRoutes)('every screen of the %s edition bears a refusal', { timeout: 300_000 }, async (edition, routes) => {
  const context = await signedIn(edition, 'liu')
  await context.addInitScript(() => {
    const refusal = { result: '500', describle: '服务繁忙' }
    window.fetch = async () => Response.json({ head: refusal, context: null, content: refusal })
  })
  expect(await faultsOf(context, edition, routes)).toEqual({})
})
