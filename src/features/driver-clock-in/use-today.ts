import { type Ref, shallowRef } from 'vue'
import { onShow, useTimers } from '@/shell/screen'
import { formatDate } from '@/utils/date-format'

/** Today, "2024-05-07". `begin` runs at once, and anew when the day has turned: a screen left open overnight shows no old duty. */
export function useToday(begin: () => void): Readonly<Ref<string>> {
  const today = shallowRef(formatDate(new Date()))
  begin()
  const { every } = useTimers()
  function look() {
    const now = formatDate(new Date())
    if (now === today.value) return
    today.value = now
    begin()
  }
  // A kept screen has lost its timer when it shows again.
  onShow(() => void every(1000, look))
  return today
}
