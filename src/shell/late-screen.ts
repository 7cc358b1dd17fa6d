import { shallowRef } from 'vue'
import { isNavigationFailure, NavigationFailureType, type RouteLocationNormalized, type Router } from 'vue-router'
import { offerReload } from './out-of-reach'

/** Whether a screen is long in coming: its file is loaded when it is first wanted. */
export const isLate = shallowRef(false)
let coming: RouteLocationNormalized | undefined
/** Where the user has gone, until that screen is here. */
export const comingRoute = (): RouteLocationNormalized | undefined => coming

export function tellLateScreens(router: Router): void {
  let timer: ReturnType<typeof setTimeout> | undefined
  const end = () => {
    clearTimeout(timer)
    isLate.value = false
    coming = undefined
  }
  router.beforeEach((to) => {
    end()
    coming = to
    timer = setTimeout(() => (isLate.value = true), 400)
  })
  // One given up for another leaves the sign to that one.
  router.afterEach((_to, _from, failure) => isNavigationFailure(failure, NavigationFailureType.cancelled) || end())
  router.onError((_error, to, from) => {
    // Nobody waits any more for one that was given up.
    if (to !== coming) return
    end()
    void offerReload(router, to, from)
  })
}
