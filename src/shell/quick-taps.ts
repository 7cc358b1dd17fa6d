import { nextTick } from 'vue'
import type { Router } from 'vue-router'

/** Milliseconds in which a tap is still meant for the screen before, and pixels between two taps on one place. */
const UNSEEN = 350
const NEAR = 24

/** The second of two quick taps doesn't reach the screen that the first one has led to: its "提交" may lie just there. */
export function holdQuickTaps(router: Router): void {
  let shown = -UNSEEN
  let last = { clientX: 0, clientY: 0 }
  /** The tap that has led to the screen in view. */
  let first = last
  router.afterEach(async (to, from, failure) => {
    // A screen given up for another one may still come, long after that one.
    if (failure || to.path === from.path) return
    await nextTick() // Drawing it may take a slow phone a while.
    shown = performance.now()
    first = last
  })
  document.addEventListener(
    'click',
    (event) => {
      const isNear = Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY) < NEAR
      last = event
      // Keys and programs click without a place.
      if (!event.detail || !isNear || event.timeStamp - shown > UNSEEN) return
      event.preventDefault()
      event.stopPropagation()
    },
    true,
  )
}
