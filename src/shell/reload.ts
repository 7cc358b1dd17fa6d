import { readJson } from '@/clients/reply'
import { runtimeConfig } from '@/clients/runtime-config'
import { GIVEN_SETTINGS } from './host-parameters'
import { firstPlace, goOnFrom } from './navigation'
import { records } from './route-query'
import { useSharedState } from './shared-state'

/** What a page holds in memory only: settings from outside, records that its addresses name, what screens hand on. */
const held = () => ({
  address: location.href,
  first: firstPlace(),
  settings: Object.assign({}, ...GIVEN_SETTINGS.map((name) => ({ [name]: runtimeConfig[name] }))) as object,
  records: Object.assign({}, ...[...records].map(([token, record]) => ({ [token]: record }))) as Record<string, object>,
  shared: useSharedState().$state as object,
})
type Held = ReturnType<typeof held>

/** Loads the page anew. The next one goes on with what this one holds. */
export function reload(): void {
  for (const [name, part] of Object.entries(held()))
    try {
      sessionStorage.setItem(`held-${name}`, JSON.stringify(part))
    } catch {
      // More than the storage takes, or drawn on a map: the screen opens without.
    }
  location.reload()
}

function taken<Name extends keyof Held>(name: Name): Held[Name] | undefined {
  const text = sessionStorage.getItem(`held-${name}`)
  sessionStorage.removeItem(`held-${name}`)
  return readJson<Held[Name] | undefined>(text, undefined)
}

/** Whether this page goes on with what one at the same address held. */
export function goesOn(): boolean {
  const [address, first, settings] = [taken('address'), taken('first'), taken('settings')]
  const [kept, shared] = [taken('records'), taken('shared')]
  // The phone app may have opened another screen before the page was there again.
  if (address !== location.href) return false
  goOnFrom(first)
  Object.assign(runtimeConfig, settings)
  for (const [token, record] of Object.entries(kept ?? {})) records.set(token, record)
  Object.assign(useSharedState(), shared)
  return true
}
