import type { ObjectDirective } from 'vue'

/** `v-focus`: the field has the cursor as soon as it is there. */
export const vFocus: ObjectDirective<HTMLElement> = {
  mounted: (element) => (element.querySelector<HTMLElement>('input, textarea') ?? element).focus(),
}

const BAR = 48
/** A field that grows, or stands low when the keyboard opens, would go on under the bar at the foot: the browser holds it to be in sight there. */
export function keepFieldAboveFoot(): void {
  const look = () =>
    requestAnimationFrame(() => {
      const field = document.activeElement?.closest('.ui-card .van-field')
      const foot = field?.closest('.ui-page')?.querySelector('.ui-foot')
      if (!field || !foot) return
      const { top, bottom } = field.getBoundingClientRect()
      const hidden = bottom - foot.getBoundingClientRect().top
      // One that doesn't fit is left to the browser, which follows the cursor.
      if (hidden > 0 && top - hidden > BAR) field.closest('.screen')?.scrollBy(0, hidden)
    })
  for (const moment of ['input', 'resize']) addEventListener(moment, look)
}
