import type { RouteLocationNormalized, Router } from 'vue-router'

let next: Record<string, unknown> = {}
let arrived: Record<string, unknown> = {}
let left: RouteLocationNormalized | undefined

/** What a screen hands on when it is left reaches the screen entered next, and no later one. */
export function carryHandBack(router: Router): void {
  router.afterEach((_to, from, failure) => {
    if (failure) return
    left = from
    arrived = next
    next = {}
  })
}

/** Hands a choice to whatever screen is entered next. */
export const handBack = (key: string, value: unknown): void => void (next[key] = value)

/** Takes what the screen left last handed on; a second time there is nothing. */
export function takeBack<T>(key: string): T | undefined {
  const value = arrived[key] as T | undefined
  delete arrived[key]
  return value
}

/** Whether the page was opened, or loaded anew, on the screen that shows. */
export const isFirstScreen = (): boolean => !left?.matched.length

/** Path of the screen left last, '' on the first one. A page that was loaded anew has left none: there it's the screen before this one. */
export const cameFrom = (): string => (left?.matched.length ? left.path : String(history.state?.back ?? '').replace(/\?.*/, ''))
