import { dayCountInclusive, daysInMonth, formatDate } from '@/utils/date-format'

/** A month from 1 to 12. */
export interface MonthPage {
  year: number
  month: number
}

export const pageOf = (day: Date): MonthPage => ({ year: day.getFullYear(), month: day.getMonth() + 1 })
export const stepMonth = ({ year, month }: MonthPage, by: 1 | -1): MonthPage => pageOf(new Date(year, month - 1 + by, 1))
export const monthTitle = ({ year, month }: MonthPage): string => `${year}年${month}月`

/** The days of a month as texts, which compare as days do, after as many gaps as its first week has. Weeks begin on Monday. */
export function daysOf({ year, month }: MonthPage): { gaps: number; days: string[] } {
  const days = Array.from({ length: daysInMonth(year, month) }, (_, i) => formatDate(new Date(year, month - 1, i + 1)))
  return { gaps: (new Date(year, month - 1, 1).getDay() + 6) % 7, days }
}

const CHOOSABLE = {
  toToday: (day: string, today: string) => day <= today,
  toMonthEnd: (day: string, today: string) => day.slice(0, 7) <= today.slice(0, 7),
  fromToday: (day: string, today: string) => day >= today,
  everyDay: () => true,
}
export type Choosable = keyof typeof CHOOSABLE
export const isChoosable = (rule: Choosable, day: string, now: Date): boolean => CHOOSABLE[rule](day, formatDate(now))

export interface DayRange {
  start: string
  end: string
}

/**
 * The range after a tap: the first tap makes a range of one day, the next one on the same or a later day completes it.
 * One that would be longer than `longest` days stays on its first day, and the next tap begins anew.
 */
export function tapDay({ start }: DayRange, begun: boolean, day: string, longest: number): DayRange & { begun: boolean; tooLong: boolean } {
  if (!begun || day < start) return { start: day, end: day, begun: true, tooLong: false }
  const tooLong = dayCountInclusive(start, day) > longest
  return { start, end: tooLong ? start : day, begun: false, tooLong }
}
