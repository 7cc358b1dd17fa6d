import { shallowRef } from 'vue'
import { onHide, onShow, useTimers } from '@/shell/screen'
import { formatDate } from '@/utils/date-format'

/**
 * A home lies under all other web views, for days: `renew` runs when it shows, whenever somebody comes back to it, and at midnight.
 * `now` is the moment at which it ran last, `look` runs it at once.
 */
export function useReturns(renew: (isNewDay: boolean) => void) {
  const now = shallowRef(new Date())
  const { every } = useTimers()
  let day = ''
  const isNewDay = () => formatDate(new Date()) !== day

  function look(): void {
    const isNew = isNewDay()
    now.value = new Date()
    day = formatDate(now.value)
    renew(isNew)
  }
  const comeBack = () => void (document.hidden || look())
  onShow(() => {
    look()
    document.addEventListener('visibilitychange', comeBack)
    every(60_000, () => void (isNewDay() && look()))
  })
  onHide(() => document.removeEventListener('visibilitychange', comeBack))
  return { now, look }
}
