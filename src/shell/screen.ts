import { getCurrentInstance, onActivated, onBeforeUnmount, onDeactivated, onMounted, type Ref, shallowRef, watch } from 'vue'
import { registerHandler } from '@/clients/host'
import { stepBack, stepsBack } from './navigation'

/** What a screen, or a part of one, does whenever it is shown and left, in the order in which it said so. */
interface Life {
  state: 'new' | 'shown' | 'left'
  show: (() => void)[]
  hide: (() => void)[]
}
const lives = new WeakMap<object, Life>()

/** The life of the component that is being set up. */
function ownLife(): Life {
  const component = getCurrentInstance()
  if (!component) throw new Error('Ask for a screen’s life while it is set up, not later')
  const known = lives.get(component)
  if (known) return known
  const life: Life = { state: 'new', show: [], hide: [] }
  lives.set(component, life)

  const turn = (state: 'shown' | 'left', runs: (() => void)[]) => () => {
    if (life.state === state) return
    life.state = state
    for (const run of runs) run()
  }
  // A kept screen is activated, any other one only mounted. Vue runs several hooks for activation in reverse: hence one.
  onMounted(turn('shown', life.show))
  onActivated(turn('shown', life.show))
  onDeactivated(turn('left', life.hide))
  onBeforeUnmount(turn('left', life.hide))
  return life
}

/** Runs on each display of the screen, the first included, kept alive or not. */
export const onShow = (run: () => void): void => void ownLife().show.push(run)

/** Runs whenever the screen is left, for another screen or for good. */
export const onHide = (run: () => void): void => void ownLife().hide.push(run)

/** Takes the screen back to its top, for what begins anew there, such as another tab: `@change="toTop"` */
export function useToTop(): () => void {
  const component = getCurrentInstance()
  return () => component?.proxy?.$el?.closest('.screen')?.scrollTo(0, 0)
}

export interface ScreenTimers {
  /** Runs every `ms` milliseconds until stopped or the screen is left. */
  every(ms: number, run: () => void): () => void
  /** Runs once in `ms` milliseconds, unless stopped or the screen is left before. */
  after(ms: number, run: () => void): () => void
}

/** Timers that end when the screen is left. One asked for by a late reply, when the screen is gone, never starts. */
export function useTimers(): ScreenTimers {
  const running = new Set<() => void>()
  const life = ownLife()
  life.hide.push(() => {
    for (const stop of running) stop()
  })

  function start(begin: () => ReturnType<typeof setTimeout>): () => void {
    if (life.state === 'left') return () => {}
    const timer = begin()
    const stop = () => {
      clearTimeout(timer)
      clearInterval(timer)
      running.delete(stop)
    }
    running.add(stop)
    return stop
  }
  return {
    every: (ms, run) => start(() => setInterval(run, ms)),
    after: (ms, run) => start(() => setTimeout(run, ms)),
  }
}

/** Counts what was stored when its screen had been left, or perhaps without an answer. */
const lateStores = shallowRef(0)
/** Something was stored, or its answer got lost: lists that keep their rows read them anew, for whoever looks for it there. */
export const tellStore = (): void => void lateStores.value++

/** Reads a list anew after such a store: at once while the list shows, else when it shows again. */
export function onLateStore(read: () => void): void {
  const life = ownLife()
  let seen = lateStores.value
  function look() {
    if (life.state !== 'shown' || seen === lateStores.value) return
    seen = lateStores.value
    read()
  }
  life.show.push(look)
  watch(lateStores, look)
}

/** For what a screen does after a wait, when the user may have gone elsewhere. */
export function useLeaving() {
  const life = ownLife()
  const { after } = useTimers()
  let leaving = false
  life.show.push(() => void (leaving = false))
  return {
    /** Whether the user is still on this screen. */
    stillHere: (): boolean => life.state !== 'left',
    /** Something was stored, or may have been without an answer: when the user has left by then, `onLateStore` hears of it. */
    tellLists: (): void => void (life.state === 'left' && lateStores.value++),
    /** Goes back once the last words were read; once only, and not when the user has left by then. */
    leaveIn(ms: number, steps = 1): void {
      if (!leaving) after(ms, () => stepsBack(steps))
      leaving = true
    },
  }
}

const topmost = (layer: string) =>
  [...document.querySelectorAll<HTMLElement>(`${layer}:not([class*=leave-active])`)].filter((one) => one.getClientRects().length).pop()

/** What lies over every screen goes first: the back key reads an alert, refuses a question, closes a picture, as a tap would. */
function closeOverAll(): boolean {
  const button =
    topmost('.van-dialog')?.querySelector<HTMLElement>('.van-dialog__cancel, .van-dialog__confirm') ??
    topmost('.van-image-preview__overlay')
  button?.click()
  return Boolean(button)
}

/** Menus of the kit, and what beside them makes them go. */
const MENUS = { '.van-popover': 'touchstart', '.van-dropdown-item': 'click' }
function closeMenu(): boolean {
  const open = Object.entries(MENUS).find(([menu]) => topmost(menu))
  if (open) document.dispatchEvent(new Event(open[1]))
  return Boolean(open)
}

/** The latest stands last. */
const innerLayers: Ref<boolean>[] = []

/** A menu, list or search that a widget opens by itself: the back key closes it before the layers that the screen names. */
export function useInnerLayer(open: Ref<boolean>): void {
  onShow(() => void innerLayers.push(open))
  onHide(() => void innerLayers.splice(innerLayers.indexOf(open), 1))
}
function closeInnerLayer(): boolean {
  const open = innerLayers.filter((layer) => layer.value).pop()
  if (open) open.value = false
  return Boolean(open)
}

/** What the phone's back key does from now on. `answer` is what the phone app hears first. */
export const takeBackKey = (run: () => void, answer = ''): (() => void) =>
  registerHandler('clickBack', answer, () => void (closeOverAll() || closeInnerLayer() || closeMenu() || run()))

/**
 * The phone's back key on this screen: closes the first open layer, else leaves.
 * Without it the key takes one step back.
 */
export function useBackKey(layers: readonly Ref<boolean>[] = [], leave: () => void = stepBack, answer = ''): void {
  onShow(() =>
    takeBackKey(() => {
      const open = layers.find((layer) => layer.value)
      if (open) open.value = false
      else leave()
    }, answer),
  )
}
