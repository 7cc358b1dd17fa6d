import { shallowRef } from 'vue'
import type { Router } from 'vue-router'
import type { HostBridge } from '@/clients/host/bridge.ts'
import { partOf } from './storage.ts'

type PageHandler = Parameters<HostBridge['registerHandler']>[1]
export type Page = Window & typeof globalThis

let count = 0

/** One web view of the phone app: a page with a history, a session and handlers of its own. */
export class WebView {
  readonly id = ++count
  readonly handlers = new Map<string, PageHandler>()
  readonly session = partOf(sessionStorage, `view${this.id}.`)
  /** Where the page stands, and whether the application has such a screen. */
  readonly route = shallowRef('')
  readonly missing = shallowRef(false)
  private steps: { state: unknown; url: string }[] = []
  private at = 0
  private history: History | undefined

  constructor(
    readonly title: string,
    readonly address: string,
  ) {
    this.session.clear()
  }

  /** The phone calls a handler of the page; false when there is none. */
  tell(name: string, data = ''): boolean {
    const handler = this.handlers.get(name)
    handler?.(data, () => {})
    return handler !== undefined
  }

  /** Goes back in the page, at most to its first screen; false when it stands there. */
  back(steps = 1): boolean {
    if (this.at === 0) return false
    this.history?.go(-Math.min(steps, this.at))
    return true
  }

  /** All frames of a page share one history: this one keeps its steps itself and only ever replaces. */
  ownHistory(page: Page): void {
    const { history, location } = page
    this.history = history
    const replace = history.replaceState.bind(history)
    if (!this.steps.length) this.steps = [{ state: history.state, url: location.href }]
    const put = (state: unknown, url: string | URL | null | undefined) => {
      this.steps[this.at] = { state, url: new URL(url ?? '', url == null ? location.href : page.document.baseURI).href }
      replace(state, '', this.steps[this.at]?.url)
    }
    history.replaceState = (state, _, url) => put(state, url)
    history.pushState = (state, _, url) => {
      this.steps.length = ++this.at
      put(state, url)
    }
    history.go = (by = 0) => {
      page.setTimeout(() => {
        const step = this.steps[this.at + by]
        if (!step) return
        this.at += by
        replace(step.state, '', step.url)
        page.dispatchEvent(new PopStateEvent('popstate', { state: step.state }))
      })
    }
    history.back = () => history.go(-1)
    history.forward = () => history.go(1)
  }

  /** Follows the application's router, once there is one. */
  watchRoute(page: Page): void {
    const app = (page.document.querySelector('#app') as { __vue_app__?: { config: { globalProperties: { $router: Router } } } } | null)
      ?.__vue_app__
    if (!app) {
      page.setTimeout(() => this.watchRoute(page), 200)
      return
    }
    const { $router: router } = app.config.globalProperties
    const look = () => {
      this.route.value = router.currentRoute.value.path
      this.missing.value = router.currentRoute.value.matched.length === 0
    }
    void router.isReady().then(look)
    router.afterEach(() => page.setTimeout(look))
  }
}
