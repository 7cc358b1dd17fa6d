import '@/look/first-kit.css'
import '@/look/theme.css'
import '@/look/first-shapes.css'
import './base.css'
import { createPinia, setActivePinia } from 'pinia'
import { createApp } from 'vue'
import { SvgIcon } from '@/look/SvgIcon'
import { once } from '@/utils/once'
import { keepFieldAboveFoot, vFocus } from './focus'
import { takeHostParameters } from './host-parameters'
import { inTime } from './out-of-reach'
import { ensureStorage } from './page-storage'
import { holdQuickTaps } from './quick-taps'
import RootScreen from './RootScreen.vue'
import { goesOn, holdWhenHidden } from './reload'
import type { RouteEntry } from './route-entry'
import { parseQuery } from './route-query'
import { createAppRouter, toRecord } from './router'
import { adaptScreenSize } from './screen-size'
import { tellErpFailures } from './tell-erp-failures'

interface EditionParts {
  /** The screens that the page opens with. */
  first: readonly RouteEntry[]
  /** The long list, loaded at the first path that isn't among them. */
  others: () => Promise<{ routes: readonly RouteEntry[] }>
  /** What the edition does once it has fetched its first screen. */
  shown?: () => void
}

/** Stands for every path until the long list is there. */
const UNLISTED: RouteEntry = { path: '/:path(.*)*', name: 'unlisted', component: RootScreen }

export function startEdition({ first, others, shown }: EditionParts): void {
  ensureStorage()
  adaptScreenSize()
  keepFieldAboveFoot()
  tellErpFailures()
  const pinia = createPinia()
  setActivePinia(pinia)
  // What stands before the "#" is read once: later it would undo what a login has set since.
  if (!goesOn()) takeHostParameters(parseQuery(location.search))

  const router = createAppRouter([...first, UNLISTED])
  holdWhenHidden(router)
  holdQuickTaps(router)
  const listOthers = once(async () => {
    const { routes } = await inTime(others)()
    router.removeRoute('unlisted')
    for (const route of routes) router.addRoute(toRecord(route))
  })
  router.beforeEach(async (to) => {
    if (to.name !== UNLISTED.name) return true
    await listOthers()
    return to.fullPath
  })
  const isThere = router.afterEach(() => {
    isThere()
    shown?.()
  })
  createApp(RootScreen).use(pinia).use(router).component('SvgIcon', SvgIcon).directive('focus', vFocus).mount('#app')
}
