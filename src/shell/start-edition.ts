import '@/look/first-kit.css'
import '@/look/theme.css'
import '@/look/shapes.css'
import './base.css'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { SvgIcon } from '@/look/SvgIcon'
import { vFocus } from './focus'
import { takeHostParameters } from './host-parameters'
import RootScreen from './RootScreen.vue'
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
  /** What the edition does once its root screen shows. */
  mounted?: () => void
}

/** Stands for every path until the long list is there. */
const UNLISTED: RouteEntry = { path: '/:path(.*)*', name: 'unlisted', component: RootScreen }

export function startEdition({ first, others, mounted }: EditionParts): void {
  adaptScreenSize()
  tellErpFailures()
  // What stands before the "#" is read once: at every change it would undo what a login has set since.
  takeHostParameters(parseQuery(location.search))

  const router = createAppRouter([...first, UNLISTED])
  let list: Promise<void> | undefined
  router.beforeEach(async (to) => {
    if (to.name !== UNLISTED.name) return true
    list ??= others().then(({ routes }) => {
      router.removeRoute('unlisted')
      for (const route of routes) router.addRoute(toRecord(route))
    })
    await list
    return to.fullPath
  })
  createApp(RootScreen).use(createPinia()).use(router).component('SvgIcon', SvgIcon).directive('focus', vFocus).mount('#app')
  mounted?.()
}
