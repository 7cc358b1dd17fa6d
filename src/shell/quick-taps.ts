import { currentRoute } from './navigation'

/** Milliseconds and pixels between two taps that are one to the user. */
const QUICK = 350
const NEAR = 24

/** The second of two quick taps doesn't reach the screen that the first one has led to: its "提交" may lie just there. */
export function holdQuickTaps(): void {
  let last = { timeStamp: -QUICK, clientX: 0, clientY: 0, path: '' }
  document.addEventListener(
    'click',
    (event) => {
      const { timeStamp, clientX, clientY } = event
      const isSecond = timeStamp - last.timeStamp < QUICK && Math.hypot(clientX - last.clientX, clientY - last.clientY) < NEAR
      const { path } = isSecond ? last : currentRoute()
      last = { timeStamp, clientX, clientY, path }
      // Keys and programs click without a place.
      if (!event.detail || path === currentRoute().path) return
      event.preventDefault()
      event.stopPropagation()
    },
    true,
  )
}
