import type { BrowserContext, Page } from 'playwright'
import { expect, test } from 'vitest'
import type { Edition } from '@/clients/runtime-config'
import { first as firstDispatch } from '@/editions/dispatch/first-routes'
import { routes as dispatch } from '@/editions/dispatch/routes'
import { first as firstEnterprise } from '@/editions/enterprise/first-routes'
import { routes as enterprise } from '@/editions/enterprise/routes'
import { first as firstManager } from '@/editions/manager/first-routes'
import { routes as manager } from '@/editions/manager/routes'
import type { RouteEntry } from '@/shell/route-entry'
import { addressOf, signedIn } from './open'

const AT_ONCE = 6

const pathsOf = (routes: readonly RouteEntry[]): string[] =>
  routes.flatMap(({ path, children }) => [path, ...pathsOf(children ?? []).map((child) => `${path}/${child}`)])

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

const editions = [
  ['enterprise', [...firstEnterprise, ...enterprise]],
  ['manager', [...firstManager, ...manager]],
  ['dispatch', [...firstDispatch, ...dispatch]],
] as const

async function faultsOf(context: BrowserContext, edition: Edition, routes: readonly RouteEntry[]): Promise<Record<string, string[]>> {
  const waiting = pathsOf(routes)
  const faults: Record<string, string[]> = {}
  await Promise.all(Array.from({ length: AT_ONCE }, async () => openAll(await context.newPage(), addressOf(edition), waiting, faults)))
  return faults
}

test.each(editions)('every screen of the %s edition opens', { timeout: 300_000 }, async (edition, routes) => {
  expect(await faultsOf(await signedIn(edition, 'liu'), edition, routes)).toEqual({})
})

test.each(editions)('every screen of the %s edition bears a refusal', { timeout: 300_000 }, async (edition, routes) => {
  const context = await signedIn(edition, 'liu')
  await context.addInitScript(() => {
    const refusal = { result: '500', describle: '服务繁忙' }
    window.fetch = async () => Response.json({ head: refusal, context: null, content: refusal })
  })
  expect(await faultsOf(context, edition, routes)).toEqual({})
})
