import { onActivated, onBeforeUnmount, onDeactivated, onMounted, type Ref } from 'vue'
import { registerHandler } from '@/clients/host'
import { stepBack } from './navigation'

/** Runs on each display of the screen, the first included, kept alive or not. */
export function onShow(run: () => void): void {
  let shown = false
  const show = () => {
    if (!shown) run()
    shown = true
  }
  onMounted(show)
  onActivated(show)
  onDeactivated(() => void (shown = false))
}

/** Runs whenever the screen is left, for another screen or for good. */
export function onHide(run: () => void): void {
  let shown = true
  const hide = () => {
    if (shown) run()
    shown = false
  }
  onActivated(() => void (shown = true))
  onDeactivated(hide)
  onBeforeUnmount(hide)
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
  let shown = true
  onActivated(() => void (shown = true))
  onHide(() => {
    shown = false
    for (const stop of running) stop()
  })

  function start(begin: () => ReturnType<typeof setTimeout>): () => void {
    if (!shown) return () => {}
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

/**
 * The phone's back key on this screen: closes the first open layer, else leaves.
 * Without it the key takes one step back.
 */
export function useBackKey(layers: readonly Ref<boolean>[] = [], leave: () => void = stepBack): void {
  onShow(() =>
    registerHandler('clickBack', '', () => {
      const open = layers.find((layer) => layer.value)
      if (open) open.value = false
      else leave()
    }),
  )
}
