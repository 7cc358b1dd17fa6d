import { createRouter, createWebHashHistory, type RouteRecordRaw, type Router } from 'vue-router'
import { carryHandBack } from './hand-back'
import { takeHostParameters } from './host-parameters'
import { keepScreens, staysShown } from './keep-screens'
import { tellLateScreens } from './late-screen'
import { stepBack, useRouterFor } from './navigation'
import { inTime } from './out-of-reach'
import type { RouteEntry } from './route-entry'
import { parseQuery, readAsAddress, stringifyQuery } from './route-query'
import { takeBackKey } from './screen'

export function toRecord(entry: RouteEntry): RouteRecordRaw {
  const { name = entry.path.replace(/^\//, ''), children, component: given, ...route } = entry
  const component = typeof given === 'function' ? inTime(given as () => Promise<unknown>) : given
  return { ...route, component, name: name || 'start', children: children?.map(toRecord) } as RouteRecordRaw
}

export function createAppRouter(routes: readonly RouteEntry[]): Router {
  const router = createRouter({ history: createWebHashHistory(), routes: routes.map(toRecord), parseQuery, stringifyQuery })
  useRouterFor(router)
  router.beforeEach(readAsAddress)
  router.beforeEach((to) => takeHostParameters(to.query))
  keepScreens(router)
  carryHandBack(router)
  tellLateScreens(router)
  takeBackKey(stepBack) // The first screen may be long in coming.
  // A screen with a handler of its own registers it when it shows, which is later.
  router.afterEach((to, from, failure) => {
    if (!failure && !staysShown(to, from)) takeBackKey(stepBack)
  })
  return router
}
