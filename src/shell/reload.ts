import type { Router } from 'vue-router'
import { readJson } from '@/clients/reply'
import { runtimeConfig } from '@/clients/runtime-config'
import { keepText } from '@/clients/settings'
import { GIVEN_SETTINGS } from './host-parameters'
import { hasLeft, ownUser } from './last-user'
import { currentRoute, firstPlace, goOnFrom } from './navigation'
import { nameRecord, records } from './route-query'
import { useSharedState } from './shared-state'

/** Whom the page serves, and where. What went out last stays here: it may be a password. */
function settings(): object {
  const values = GIVEN_SETTINGS.map((name) => [name, runtimeConfig[name]] as const)
  return Object.assign({}, ...values.map(([name, value]) => ({ [name]: typeof value === 'object' ? { head: value.head } : value })))
}

/** The same as `config.js` has them. */
let configured = ''
/** The next page goes on only where this is still the same, with all that the phone app has written before the "#". */
const ground = (): string => JSON.stringify([ownUser(), configured, location.pathname, location.search])

/** What a page holds in memory only: settings from outside, records that its addresses name, what screens hand on. */
const held = () => ({
  page: { ground: ground(), address: location.href, first: firstPlace(), settings: settings() },
  records: Object.assign({}, ...[...records].map(([token, record]) => ({ [token]: record }))) as Record<string, object>,
  shared: useSharedState().$state as object,
})
type Held = ReturnType<typeof held>

/** One field of a part, as JSON. What is drawn on a map has no text, and its screen opens without. */
function textOf(key: string, value: unknown): string {
  try {
    return JSON.stringify({ [key]: value }).slice(1, -1)
  } catch {
    return ''
  }
}

const entriesOf = (part: string) => Object.keys(sessionStorage).filter((name) => name.startsWith(`held-${part}`))

/** The storage takes only so much: each field is an entry of its own, and one that is too long costs no other. */
function hold(): void {
  const shown = Object.values(currentRoute().query) as unknown[]
  for (const name of entriesOf('')) sessionStorage.removeItem(name)
  for (const [name, part] of Object.entries(held())) {
    // Whole tracks and fleets come last, but for what the screen itself is about.
    const fields = Object.entries(part).map(([key, value]) => ({ text: textOf(key, value), isShown: shown.includes(value) }))
    fields.sort((a, b) => Number(b.isShown) - Number(a.isShown) || a.text.length - b.text.length)
    for (const [at, { text }] of fields.entries()) if (text) keepText(`held-${name}-${at}`, text, sessionStorage)
  }
}

/** Loads the page anew. The next one goes on with what this one holds. */
export function reload(): void {
  hold()
  location.reload()
}

/** The phone may do so as well, while the user is in another application: to read the code in an SMS, say. */
export function holdWhenHidden(router: Router): void {
  const look = () => void (document.hidden && !hasLeft() && hold())
  document.addEventListener('visibilitychange', look)
  // An answer may lead on by then, and a page that was loaded anew there may be so once more.
  router.afterEach(look)
}

function taken<Name extends keyof Held>(part: Name): Held[Name] | undefined {
  const names = entriesOf(part)
  const fields = names.map((name) => sessionStorage.getItem(name))
  for (const name of names) sessionStorage.removeItem(name)
  return readJson<Held[Name] | undefined>(`{${fields}}`, undefined)
}

/** Whether this page goes on with what the one before it held. */
export function goesOn(): boolean {
  configured = JSON.stringify(settings())
  // Asked on every page, since it also settles whom this one serves.
  const own = ground()
  const [page, kept, shared] = [taken('page'), taken('records'), taken('shared')]
  // Only where the application has stood is there a state. Anywhere else the phone app has opened a page of its own.
  if (!history.state || page?.ground !== own) return false
  goOnFrom(page.first)
  Object.assign(runtimeConfig, page.settings)
  // The rest belongs to the screen that was left with it.
  if (page.address !== location.href) return true
  for (const [token, record] of Object.entries(kept ?? {})) nameRecord(record, token)
  Object.assign(useSharedState(), shared)
  return true
}
