import type { RouteLocationNormalizedLoaded, Router } from 'vue-router'
import { closeWebView } from '@/clients/host'
import { readJson } from '@/clients/reply'

let router: Router
/** Where this page's first screen stands in the web view's history. */
let first = 0
/** The same as the page knew it before it was loaded anew. */
let told: number | undefined
export const firstPlace = (): number => first
export const goOnFrom = (place: number | undefined): void => void (told = place)
/** A step back takes a moment. Until it is done the screen still stands, and what it asks for would be taken from the next one. */
let stepping = false
const arrive = () => void (stepping = false)

/** Start-up names the page's router, so that rules and title bars can ask where they are. */
export function useRouterFor(own: Router): void {
  router = own
  const { position, back } = own.options.history.state
  // A reloaded page may have several screens behind it; one is certain.
  first = told ?? Number(position) - (back == null ? 0 : 1)
  told = undefined
  arrive()
  own.afterEach(arrive)
  own.onError(arrive)
}

export const currentRoute = (): RouteLocationNormalizedLoaded => router.currentRoute.value

/** A record that the way here carries: itself from another screen of this page, JSON text from outside. */
export function givenRecord<T>(name: string): T | undefined {
  const value = (currentRoute().query as Record<string, unknown>)[name]
  return typeof value === 'string' ? readJson<T | undefined>(value, undefined) : (value as T | undefined)
}

/** Whether this page has a screen there: the editions have different ones. */
export const hasScreen = (path: string): boolean => router.resolve(path).matched.length > 0

/** Moves to a screen of this page. Records in `query` reach it as they are. */
export async function openScreen(path: string, query: Record<string, unknown> = {}): Promise<void> {
  await router.push({ path, query: query as never })
}

export async function replaceScreen(path: string, query: Record<string, unknown> = {}): Promise<void> {
  await router.replace({ path, query: query as never })
}

/** Out of the web view when this page has fewer earlier screens than steps. */
export function stepsBack(count: number): void {
  if (stepping) return
  const { history } = router.options
  const { position } = history.state
  stepping = Number(position) - first >= count
  if (!stepping) {
    closeWebView()
    return
  }
  router.go(-count)
  // A page in a frame may take the step for itself. Then no screen ever arrives, and the next step has to go out.
  setTimeout(() => void (history.state.position === position && arrive()), 1000)
}

/** One step back; on the first screen of its web view, out of it. */
export const stepBack = (): void => stepsBack(1)
