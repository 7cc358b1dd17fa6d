import type { RouteLocationNormalizedLoaded, Router } from 'vue-router'
import { closeWebView } from '@/clients/host'

let router: Router
/** Place of this page's first screen in the web view's history. */
let first = 0

/** Start-up names the page's router, so that rules and title bars can ask where they are. */
export function useRouterFor(own: Router): void {
  router = own
  const { position, back } = own.options.history.state
  // A reloaded page may have more screens behind it than this one; nobody counts them.
  first = Number(position) - (back == null ? 0 : 1)
}

export const currentRoute = (): RouteLocationNormalizedLoaded => router.currentRoute.value

/** Moves to a screen of this page. Records in `query` reach it as they are. */
export async function openScreen(path: string, query: Record<string, unknown> = {}): Promise<void> {
  await router.push({ path, query: query as never })
}

export async function replaceScreen(path: string, query: Record<string, unknown> = {}): Promise<void> {
  await router.replace({ path, query: query as never })
}

/** Whether this page has an earlier screen to go back to. */
export const hasEarlierScreen = (): boolean => router.options.history.state.back != null

/** One step back; on the first screen of its web view, out of it. */
export function stepBack(): void {
  if (hasEarlierScreen()) router.back()
  else closeWebView()
}

/** Several steps back at once; out of the web view when this page has fewer earlier screens. */
export function stepsBack(steps: number): void {
  if (Number(router.options.history.state.position) - first >= steps) router.go(-steps)
  else closeWebView()
}
