import { type ShallowRef, shallowRef } from 'vue'
import { addDays } from '@/utils/date-format'

type Days = readonly [first: string, last: string]

/**
 * The days from `first`, counted from today, to today, until others are chosen.
 * The list that asks for them calls `moveOn` in its `question`: one left open overnight would miss today.
 */
export function useDays(first: number): { days: ShallowRef<Days>; moveOn(): void } {
  const fromToday = (today = new Date()): Days => [addDays(today, first), addDays(today, 0)]
  const days = shallowRef(fromToday())
  let unchosen = days.value
  return {
    days,
    moveOn() {
      const now = fromToday()
      // The same days stay the same: somebody may watch them.
      if (days.value === unchosen && now[1] !== unchosen[1]) days.value = unchosen = now
    },
  }
}
