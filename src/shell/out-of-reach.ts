import type { RouteLocationNormalized, Router } from 'vue-router'
import { atMost } from '@/clients/erp/request'
import { fetchWithin } from '@/clients/fetch-within'
import { confirmed } from './confirm'
import { reload } from './reload'
import { useLeaving } from './screen'

const isReached = (): Promise<boolean> =>
  fetchWithin(5000, location.href).then(
    ({ ok }) => ok,
    () => false,
  )

/** A file that hangs is out of reach as well. */
export const inTime =
  <T>(load: () => Promise<T>) =>
  (): Promise<T> =>
    atMost(30_000, load())

/** Offers to load the page anew; true once the phone is in reach again and the user wants to. */
function wantsReload(): Promise<boolean> {
  // The question stays until the phone is in reach; its button turns while that is tried.
  let stop = (_: false) => {}
  const stopped = new Promise<false>((resolve) => (stop = resolve))
  const beforeClose = (answer: string) => {
    if (answer === 'confirm') return Promise.race([isReached(), stopped])
    // All questions are one dialog: a try that went on would say yes to the next one.
    stop(false)
    return true
  }
  return confirmed({ message: '页面加载失败', confirmButtonText: '重试', closeOnPopstate: false, beforeClose })
}

/** A screen is a file of its own, and a phone may be out of reach when it is wanted. */
export async function offerReload(router: Router, to: RouteLocationNormalized, from: RouteLocationNormalized): Promise<void> {
  const { history } = router.options
  /** Where a step through the history has led to. The router takes it back by itself. */
  const { position } = history.state
  if (!(await wantsReload())) return
  // Many browsers ask only once for a script, and take a failure for the answer until the page is loaded anew.
  const steps = Number(position) - Number(history.state.position)
  if (steps) {
    addEventListener('popstate', reload, { once: true })
    return history.go(steps, false)
  }
  const isOn = from.matched.length === 0 || history.location === to.fullPath
  history[isOn ? 'replace' : 'push'](to.fullPath)
  reload()
}

/**
 * The same for a heavy part of a screen, its charts for instance, which comes when it is first shown:
 * `const load = usePart(() => import('./chart-kit')); const { createChart } = await load()`
 */
export function usePart<Part>(load: () => Promise<Part>): () => Promise<Part> {
  const { stillHere } = useLeaving()
  return () =>
    load().catch(async () => {
      if (stillHere() && (await wantsReload())) reload()
      return new Promise<never>(() => {}) // The screen stays without it.
    })
}
