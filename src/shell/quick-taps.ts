import { nextTick } from 'vue'
import type { Router } from 'vue-router'

/** Milliseconds in which a tap is still meant for what showed before, and pixels between two taps on one place. */
const UNSEEN = 350
const NEAR = 24

let shown = -UNSEEN
let last = { clientX: 0, clientY: 0 }
/** The tap that has led to what is in view. */
let first = last

/**
 * From now on something else lies under the finger: another screen, a question, the next row in place of a removed one.
 * For what comes late, too: the tap that counts is the latest one, whenever that was.
 */
export function holdNextTap(): void {
  shown = performance.now()
  first = last
}

/** The second of two quick taps doesn't reach what the first one has led to: a "提交" may lie just there. */
export function holdQuickTaps(router: Router): void {
  router.afterEach(async (to, from, failure) => {
    // A screen given up for another one may still come, long after that one.
    if (failure || to.path === from.path) return
    await nextTick() // Drawing it may take a slow phone a while.
    holdNextTap()
  })
  document.addEventListener(
    'click',
    (event) => {
      // Keys and programs click without a place.
      if (!event.detail) return
      // A tap elsewhere in between shows that the user has seen what is there now.
      const isSecond = last === first && Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY) < NEAR
      if (!isSecond || event.timeStamp - shown > UNSEEN) return void (last = event)
      event.preventDefault()
      event.stopPropagation()
    },
    true,
  )
}
