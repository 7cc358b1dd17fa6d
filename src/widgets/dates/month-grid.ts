import { addDays, daysInMonth, formatDate, type Moment } from '@/utils/date-format'

/** A day in the grid of a month. */
export interface MonthGridCell {
  /** The day of the month. */
  id: number
  /** "2024-3-5": without leading zeros. */
  date: string
  isToday: boolean
  otherMonth: 'preMonth' | 'nowMonth' | 'nextMonth'
}

/** "2024-3-5", however the day is written. */
export const dateFormat = (moment: Moment): string => addDays(moment, 0, 'plain')

/** The same day of the next or the previous month, or that month's last day where it is shorter. */
export function getOtherMonth(date: Date, direction: 'nextMonth' | 'preMonth' = 'nextMonth'): Date {
  const first = new Date(date.getFullYear(), date.getMonth() + (direction === 'nextMonth' ? 1 : -1), 1)
  const [year, month] = [first.getFullYear(), first.getMonth()]
  return new Date(year, month, Math.min(date.getDate(), daysInMonth(year, month + 1)))
}

/**
 * A month in whole weeks from Monday on, filled up with days of its neighbours.
 * At least one day of the next month follows, a whole week where the month ends one.
 */
export function getMonthList(date: Date, today = formatDate(new Date())): MonthGridCell[] {
  const [year, month] = [date.getFullYear(), date.getMonth()]
  const days = daysInMonth(year, month + 1)
  const before = (new Date(year, month, 1).getDay() + 6) % 7
  const after = 7 - ((days + before) % 7)
  return Array.from({ length: before + days + after }, (_, at) => {
    const day = new Date(year, month, at - before + 1)
    const otherMonth = at < before ? 'preMonth' : at < before + days ? 'nowMonth' : 'nextMonth'
    return { id: day.getDate(), date: dateFormat(day), isToday: otherMonth === 'nowMonth' && formatDate(day) === today, otherMonth }
  })
}
