import { nextTick, shallowRef } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'
import type { RouteMeta } from './route-entry'

/** Names of the screens that live on while another one shows. */
export const keptScreens = shallowRef<string[]>([])
export const slide = shallowRef<'' | 'slide-left' | 'slide-right'>('')

const keys = new Map<string, string>()
let visits = 0

/** A screen is known by the path pattern of its top route. */
export const screenName = (route: RouteLocationNormalized): string => route.matched[0]?.path ?? ''
/** Changes with every visit of a screen that isn't kept, so that it is built anew, also when only its query changes. */
export const screenKey = (route: RouteLocationNormalized): string => keys.get(screenName(route)) ?? screenName(route)

const sameParent = (to: RouteLocationNormalized, from: RouteLocationNormalized) =>
  to.matched.length > 1 && screenName(to) === screenName(from)

/** Only the query of a kept screen changes: it isn't left, nor shown again. */
export const staysShown = (to: RouteLocationNormalized, from: RouteLocationNormalized): boolean =>
  screenName(to) === screenName(from) && keptScreens.value.includes(screenName(to))

/** Decides, whenever a screen is left, whether it lives on, and from which side the next one comes. */
export function keepScreens(router: Router): void {
  keptScreens.value = []
  router.beforeResolve(async (to, from) => {
    if (sameParent(to, from)) return
    const rule = from.meta.keepAlive as RouteMeta['keepAlive']
    const others = keptScreens.value.filter((name) => name !== screenName(from))
    keptScreens.value = (typeof rule === 'function' ? rule(to) : rule) ? [...others, screenName(from)] : others
    if (to.meta.index && from.meta.index && to.meta.index !== from.meta.index)
      slide.value = to.meta.index > from.meta.index ? 'slide-left' : 'slide-right'
    await nextTick() // KeepAlive must know before the screen is taken down.
    if (!keptScreens.value.includes(screenName(to))) keys.set(screenName(to), `${screenName(to)} ${++visits}`)
  })
}
