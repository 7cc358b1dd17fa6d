import { createPinia } from 'pinia'
import { closeDialog, closeToast } from 'vant'
import { expect, vi } from 'vitest'
import { type App, createApp, nextTick } from 'vue'
import type { HostBridge } from '@/clients/host/bridge'
import { type Edition, runtimeConfig } from '@/clients/runtime-config'
import { SvgIcon } from '@/look/SvgIcon'
import { vFocus } from '@/shell/focus'
import RootScreen from '@/shell/RootScreen.vue'
import type { RouteEntry } from '@/shell/route-entry'
import { createAppRouter } from '@/shell/router'
import { tellErpFailures } from '@/shell/tell-erp-failures'
import { calls, type Trouble, troubles } from '../../stand-ins/answers'
import { people } from '../../stand-ins/company/people'
import { dispatchContext } from '../../stand-ins/dispatch/account.ts'
import { loginContext } from '../../stand-ins/erp/account.ts'
import { answer } from '../../stand-ins/services'

export interface OpenScreen {
  edition?: Edition
  /** Account name of the person who has signed in; none: nobody. */
  person?: string
  query?: Record<string, unknown>
  /** Screens of the test's own, in place of the edition's. */
  routes?: RouteEntry[]
  /** Answers of the phone app by handler name: `phoneData` for its vehicles, drivers and lines; a promise is a late one. */
  host?: Record<string, unknown>
  /** Answers that fail, come late or get lost. */
  troubles?: Trouble[]
}

const configs = import.meta.glob<string>('/src/editions/*/config.js', { query: '?raw', import: 'default', eager: true })
/** Loaded before a test's time begins: while all test files start, the module server is long in answering. */
const editions = import.meta.glob<{ routes: RouteEntry[]; first: RouteEntry[] }>('/src/editions/*/{first-routes,routes}.ts', {
  eager: true,
})
let app: App | undefined
let leaveHistory = () => {}
/** Like a real one, a closed page asks for nothing more and hears no answers: else it would meddle with the next test. */
let closing = new AbortController()
/** But for the persons: whoever asks first asks for all screens, the next test's too. */
const isForAll = (question: unknown) => /GetDeptEmpTree|ERP_PersonTree/.test(String(question))
const setTimer = window.setTimeout
// Nor does its patience end, or it would go on in the next one's place. Short waits end transitions.
window.setTimeout = ((run: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => {
  const { signal } = closing
  return setTimer(() => (ms >= 1000 && signal.aborted) || run(...args), ms)
}) as typeof setTimeout

/** What the phone app was told: calls in their order. */
export const hostCalls: { name: string; data: unknown }[] = []
const handlers = new Map<string, Parameters<HostBridge['registerHandler']>[1]>()

/** What the services were asked since the screen opened, by endpoint or command name. */
export const sent = (name: string): unknown[] => calls.filter((call) => call.name === name).map((call) => call.data)

/** Opens any screen of any edition, with the stand-ins behind it. */
export async function openApp(
  path: string,
  { edition = 'enterprise', person, query = {}, routes, host = {}, troubles: wanted = [] }: OpenScreen = {},
) {
  closeApp()
  await nextTick()
  await expect.poll(() => document.querySelector('[class*="leave-active"]')).toBeNull()
  localStorage.clear()
  sessionStorage.clear()
  calls.length = 0
  hostCalls.length = 0
  troubles.splice(0, troubles.length, ...wanted)
  // A script of its own, as in the page: it sets plain globals.
  new Function(configs[`/src/editions/${edition}/config.js`] ?? '')()
  runtimeConfig.edition = edition

  const signedIn = people.find(({ account }) => account === person)
  const context = signedIn && (edition === 'dispatch' ? dispatchContext(signedIn, location.origin) : loginContext(signedIn))
  if (context) {
    localStorage.setItem('DSUserInfo', JSON.stringify(context))
    if (edition !== 'dispatch') {
      runtimeConfig.access_token = `token-${person}`
      if (signedIn.driverId) localStorage.setItem('dd_driver_id', String(signedIn.driverId))
    }
    query = { user_id: signedIn.id, ...(signedIn.driverId && { driver_id: signedIn.driverId }), ...query }
  }
  const answers: Record<string, unknown> = { native_getUserInfo: context ?? '', native_GetAPPInfo: '', ...host }
  const { signal } = closing
  window.hostBridge = {
    callHandler(name, data, reply) {
      hostCalls.push({ name, data })
      const found = answers[name]
      const value = typeof found === 'function' ? found(data) : found
      if (value === undefined) return
      setTimeout(async () => {
        const told = await value
        if (!signal.aborted || isForAll(data)) reply?.(typeof told === 'string' ? told : JSON.stringify(told))
      })
    },
    registerHandler: (name, handler) => void handlers.set(name, handler),
  }
  vi.stubGlobal('fetch', async (input: string, init?: RequestInit) => {
    const page = isForAll(input) ? null : signal
    const asked = new Request(new URL(input, location.origin), { ...init, signal: page })
    const reply = (await answer(asked)) ?? new Response('', { status: 404 })
    // Read here: reading takes time of its own, in which the page may close.
    const text = await reply.clone().text()
    return page?.aborted ? new Promise<never>(() => {}) : Object.assign(reply, { text: async () => text })
  })

  const lists = ['first-routes', 'routes'].map((file) => editions[`/src/editions/${edition}/${file}.ts`])
  history.replaceState(null, '', '#/')
  const router = createAppRouter(routes ?? lists.flatMap((list) => list?.first ?? list?.routes ?? []))
  leaveHistory = () => router.options.history.destroy()
  tellErpFailures()
  document.querySelector('#app')?.remove()
  document.body.insertAdjacentHTML('afterbegin', '<div id="app"></div>')
  await router.push({ path, query: query as never })
  app = createApp(RootScreen).use(createPinia()).use(router).component('SvgIcon', SvgIcon).directive('focus', vFocus)
  app.mount('#app')
  return router
}

export function closeApp(): void {
  closing.abort()
  closing = new AbortController()
  app?.unmount()
  leaveHistory()
  // What covers a page goes with it, also while it waits for an answer.
  window.dispatchEvent(new Event('popstate'))
  closeToast(true)
  closeDialog()
  app = undefined
  vi.unstubAllGlobals()
}

/** The phone app calls a handler of the page, the back key for instance: `fromHost('clickBack')`. */
export const fromHost = (name: string, data = ''): void => handlers.get(name)?.(data, () => {})

const visible = (element: Element) => element.getClientRects().length > 0

/** The innermost visible element that says exactly `text`, else an icon with this name, else the last that holds it. */
export function find(text: string): HTMLElement | undefined {
  const all = [...document.querySelectorAll<HTMLElement>('#app *, body > div *')].filter(
    (element) => element.textContent?.includes(text) && visible(element),
  )
  const exact = all.filter((element) => element.textContent?.trim() === text)
  const icons = [...document.querySelectorAll<HTMLElement>(`[aria-label="${text}"]`)].filter(visible)
  if (!exact.length && icons.length) return icons.at(-1)
  return (exact.length ? exact : all.filter((element) => ![...element.children].some((child) => child.textContent?.includes(text)))).at(-1)
}

/** What a user reads: everything on the page, popups included. */
export const screenText = (): string => document.body.innerText.replace(/\s+/g, ' ')
export const sees = (text: string): Promise<void> => expect.poll(screenText).toContain(text)

/** Something says `text`, and isn't sliding out: its buttons have the same names as those of what comes after it. */
export const isThere = (text: string): boolean => find(text)?.closest('[class*="leave-active"]') === null

export async function tap(text: string): Promise<void> {
  await expect.poll(() => isThere(text), { message: `nothing says ${text}` }).toBe(true)
  find(text)?.click()
}

/** A finger that taps `element` twice: the second tap meets what lies there as soon as `next` can be read. Needs `holdQuickTaps`. */
export async function tapTwice(element: Element | undefined | null, next: string): Promise<void> {
  const { x = 0, y = 0, width = 0, height = 0 } = element?.getBoundingClientRect() ?? {}
  const [clientX, clientY] = [x + width / 2, y + height / 2]
  const beneath = () => document.elementFromPoint(clientX, clientY)
  const touch = () => beneath()?.dispatchEvent(new MouseEvent('click', { clientX, clientY, detail: 1, bubbles: true, cancelable: true }))
  // The wait for an earlier answer may still cover it.
  await expect.poll(() => beneath()?.closest('.van-overlay, .van-toast')).toBeNull()
  touch()
  // At once, however slow the machine is: a later tap is meant for what shows by then.
  await new Promise<void>((resolve) => {
    const watching = new MutationObserver(() => {
      if (!screenText().includes(next)) return
      watching.disconnect()
      resolve()
    })
    watching.observe(document.body, { childList: true, characterData: true, attributes: true, subtree: true })
  })
  touch()
}

/** What a swipe shows beside the card that says `text`. */
export async function deed(text: string, what: string): Promise<void> {
  const card = () => [...document.querySelectorAll('.van-swipe-cell')].find(({ textContent }) => textContent?.includes(text))
  const button = () => [...(card()?.querySelectorAll<HTMLElement>('button') ?? [])].find((one) => one.textContent?.trim() === what)
  await expect.poll(button, { message: `no ${what} beside ${text}` }).toBeTruthy()
  button()?.click()
}

/** The field with this label or placeholder, or the one at this place among several. */
const fieldOf = (label: string, place = 0) =>
  document.querySelectorAll<HTMLInputElement>(`[placeholder="${label}"]`)[place] ??
  [...document.querySelectorAll<HTMLElement>('.van-field')]
    .filter((row) => row.querySelector('.van-field__label')?.textContent?.trim() === label)
    [place]?.querySelector<HTMLInputElement>('input, textarea')

export const holds = (label: string, text: string): Promise<void> => expect.poll(() => fieldOf(label)?.value).toBe(text)

export async function fill(label: string, text: string, place = 0): Promise<void> {
  await expect.poll(() => fieldOf(label, place), { message: `no field ${label}` }).toBeTruthy()
  const input = fieldOf(label, place)
  if (!input) return
  input.value = text
  input.dispatchEvent(new Event('input', { bubbles: true }))
}

/** Fills a field and leaves it. */
export async function enter(label: string, text: string, place = 0): Promise<void> {
  await expect.poll(() => fieldOf(label, place), { message: `no field ${label}` }).toBeTruthy()
  fieldOf(label, place)?.dispatchEvent(new Event('focus'))
  await fill(label, text, place)
  await nextTick()
  fieldOf(label, place)?.dispatchEvent(new Event('blur'))
}

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** A finger that rests on `from` for `rest` milliseconds and then moves to `to`. */
export async function drag(from: string | Element, to: string | Element, rest: number): Promise<void> {
  const [start, end] = [from, to].map((place) => (typeof place === 'string' ? find(place) : place)?.getBoundingClientRect())
  const point = (type: string, box?: DOMRect) => {
    const [clientX, clientY] = [(box?.left ?? 0) + 10, (box?.top ?? 0) + 10]
    const target = document.elementFromPoint(clientX, clientY) ?? document
    target.dispatchEvent(
      new PointerEvent(type, { clientX, clientY, pointerType: 'touch', isPrimary: true, bubbles: true, cancelable: true }),
    )
  }
  point('pointerdown', start)
  await pause(rest)
  for (let step = 0; step < 3; step++) {
    point('pointermove', end)
    await pause(60)
  }
  point('pointerup', end)
  await pause(200)
}
