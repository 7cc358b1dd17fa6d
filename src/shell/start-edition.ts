import '@/look/first-kit.css'
import '@/look/theme.css'
import '@/look/first-shapes.css'
import './base.css'
import { createPinia, setActivePinia } from 'pinia'
import { createApp } from 'vue'
import { fetchWithin } from '@/clients/fetch-within'
import { SvgIcon } from '@/look/SvgIcon'
import { once } from '@/utils/once'
import { confirmed } from './confirm'
import { keepFieldAboveFoot, vFocus } from './focus'
import { takeHostParameters } from './host-parameters'
import { ensureStorage } from './page-storage'
import RootScreen from './RootScreen.vue'
import { goesOn, reload } from './reload'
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

const isReached = (): Promise<boolean> =>
  fetchWithin(5000, location.href).then(
    ({ ok }) => ok,
    () => false,
  )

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
  const listOthers = once(async () => {
    const { routes } = await others()
    router.removeRoute('unlisted')
    for (const route of routes) router.addRoute(toRecord(route))
  })
  router.beforeEach(async (to) => {
    if (to.name !== UNLISTED.name) return true
    await listOthers()
    return to.fullPath
  })
  // A screen is a file of its own, and a phone may be out of reach when it is wanted.
  router.onError(async (_, to, from) => {
    // The question stays until the phone is in reach; its button turns while that is tried.
    let stop = (_: false) => {}
    const stopped = new Promise<false>((resolve) => (stop = resolve))
    const beforeClose = (answer: string) => {
      if (answer === 'confirm') return Promise.race([isReached(), stopped])
      // All questions are one dialog: a try that went on would say yes to the next one.
      stop(false)
      return true
    }
    if (!(await confirmed({ message: '页面加载失败', confirmButtonText: '重试', closeOnPopstate: false, beforeClose }))) return
    // Many browsers ask only once for a script, and take a failure for the answer until the page is loaded anew.
    const { history } = router.options
    const isOn = from.matched.length === 0 || history.location === to.fullPath
    history[isOn ? 'replace' : 'push'](to.fullPath)
    reload()
  })
  const isThere = router.afterEach(() => {
    isThere()
    shown?.()
  })
  createApp(RootScreen).use(pinia).use(router).component('SvgIcon', SvgIcon).directive('focus', vFocus).mount('#app')
}
