import { type Ref, shallowRef } from 'vue'
import { alerted } from '@/shell/tell'
import { daysInMonth, isPast } from '@/utils/date-format'
import { pageOf, stepMonth } from './month-page'

export interface Months {
  /** "2024-05" */
  month: Readonly<Ref<string>>
  /** Shows a month, given by any day of it, unless it hasn't begun. */
  open(day: string): void
  turn(by: 1 | -1): void
}

/** Months one after the other, for `MonthArrows`. With `refusal` none can be opened that hasn't begun: these are the words for it. */
export function useMonths(load: (month: string) => void, refusal = ''): Months {
  const month = shallowRef('')
  const mayShow = (year: number, number: number) => !refusal || isPast(`${year}-${number}-1`)
  function show(year: number, number: number) {
    if (!mayShow(year, number)) return void alerted(refusal, { title: '温馨提示', confirmButtonText: '确定' })
    month.value = `${year}-${String(number).padStart(2, '0')}`
    load(month.value)
  }
  return {
    month,
    open(day) {
      const [year, number] = day.split(/[-/]/).map(Number)
      if (!year || !number) return
      // One that is refused stands between the arrows all the same.
      month.value ||= day
      show(year, number)
    },
    turn(by) {
      const [year, number] = month.value.split('-').map(Number)
      const next = year && number && mayShow(year, number) ? stepMonth({ year, month: number }, by) : pageOf(new Date())
      show(next.year, next.month)
    },
  }
}

/** First and last day: "2024-02-01" and "2024-02-29". */
export function daysOfMonth(month: string): [first: string, last: string] {
  const [year = 0, number = 0] = month.split('-').map(Number)
  return [`${month}-01`, `${month}-${daysInMonth(year, number)}`]
}
