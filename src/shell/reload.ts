import { readJson } from '@/clients/reply'
import { runtimeConfig } from '@/clients/runtime-config'
import { GIVEN_SETTINGS } from './host-parameters'
import { hasLeft, ownUser } from './last-user'
import { firstPlace, goOnFrom } from './navigation'
import { records } from './route-query'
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

function hold(): void {
  for (const [name, part] of Object.entries(held()))
    try {
      sessionStorage.setItem(`held-${name}`, JSON.stringify(part))
    } catch {
      // More than the storage takes, or drawn on a map: the screen opens without.
      sessionStorage.removeItem(`held-${name}`)
    }
}

/** Loads the page anew. The next one goes on with what this one holds. */
export function reload(): void {
  hold()
  location.reload()
}

/** The phone may do so as well, while the user is in another application: to read the code in an SMS, say. */
export const holdWhenHidden = (): void =>
  document.addEventListener('visibilitychange', () => {
    if (document.hidden && !hasLeft()) hold()
  })

function taken<Name extends keyof Held>(name: Name): Held[Name] | undefined {
  const text = sessionStorage.getItem(`held-${name}`)
  sessionStorage.removeItem(`held-${name}`)
  return readJson<Held[Name] | undefined>(text, undefined)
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
  for (const [token, record] of Object.entries(kept ?? {})) records.set(token, record)
  Object.assign(useSharedState(), shared)
  return true
}
