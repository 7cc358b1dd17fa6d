import { readdirSync, readFileSync } from 'node:fs'
import { parse } from 'acorn'
import { expect, test } from 'vitest'
import type { Edition } from '@/clients/runtime-config'
import { addressOf, signedIn } from './open'

function fault(file: string): string | undefined {
  // Chrome 64 knows `import()` and `import.meta`, which came with a later edition of the language than the rest.
  const script = readFileSync(`dist/${file}`, 'utf8').replace(/\bimport(?=\(|\.meta)/g, 'import_')
  try {
    parse(script, { ecmaVersion: 2018, sourceType: 'module' })
    return undefined
  } catch (error) {
    return `${file}: ${error}`
  }
}

test('the built scripts hold no syntax that Chrome 64 doesn’t know', () => {
  const scripts = readdirSync('dist', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.js'))
  expect(scripts.length).toBeGreaterThan(3)
  expect(scripts.map(fault).filter(Boolean)).toEqual([])
})

/** What browsers have learnt since Chrome 68, by what it belongs to. */
const NEWER = {
  self: 'globalThis structuredClone queueMicrotask WeakRef FinalizationRegistry Iterator',
  'Array.prototype': 'flat flatMap at findLast findLastIndex toSorted toReversed toSpliced with',
  'Object.getPrototypeOf(Int8Array).prototype': 'at findLast findLastIndex toSorted toReversed with',
  'String.prototype': 'at replaceAll matchAll',
  'Element.prototype': 'replaceChildren toggleAttribute',
  Object: 'fromEntries hasOwn groupBy',
  Promise: 'allSettled any withResolvers try',
}
const forget = Object.entries(NEWER).map(([owner, names]) =>
  names
    .split(' ')
    .map((name) => `if (self.${owner.split(/\W/)[0]}) delete ${owner}.${name};`)
    .join(''),
)

test.each<[Edition, string, string]>([
  ['enterprise', '/login', '[placeholder=登录密码]'],
  ['dispatch', '/login', '[placeholder=登录密码]'],
  ['manager', '/Document_Fileopen?DXvedioPath=通知.doc', 'canvas[width]'],
])('the %s edition shows %s without newer built-ins', async (edition, path, shown) => {
  const context = await signedIn(edition, 'chen')
  await context.addInitScript(forget.join('\n'))
  // A worker is a page of its own.
  await context.route(/pdf-worker/, async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: forget.join('\n') + (await response.text()) })
  })
  const page = await context.newPage()
  await page.goto(`${addressOf(edition)}#${path}`)
  await page.locator(shown).first().waitFor()
  await context.close()
})
