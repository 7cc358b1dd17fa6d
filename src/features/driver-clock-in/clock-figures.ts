import type { DriverClockRecord } from '@/clients/dispatch/records'
import { daysInMonth } from '@/utils/date-format'

/** How a record counts: whoever is neither on time nor late hasn't clocked. */
export type ClockState = 'onTime' | 'late' | 'notClocked'
const STATES: Record<string, ClockState> = { 0: 'onTime', 1: 'late' }
export const clockState = (code: unknown): ClockState => STATES[String(code)] ?? 'notClocked'

const DOTS: Record<string, string> = { 1: 'is-orange', 2: 'is-blue' }
/** The dot of a day in a driver's month. */
export const clockDot = ({ i_kq_state }: DriverClockRecord): string => DOTS[String(i_kq_state)] ?? 'is-green'

/** What became of a driver's month. Attended is every record; late and not clocked only those of days that have begun. */
export interface MonthFigures {
  attended: readonly DriverClockRecord[]
  /** Days without a record, today not among them. */
  rest: readonly string[]
  late: readonly DriverClockRecord[]
  notClocked: readonly DriverClockRecord[]
}
/** `month` as "2024-05", `today` as "2024-05-07". */
export function monthFigures(records: readonly DriverClockRecord[], month: string, today: string): MonthFigures {
  const [year = 0, number = 0] = month.split('-').map(Number)
  const days = Array.from({ length: daysInMonth(year, number) }, (_, at) => `${month}-${String(at + 1).padStart(2, '0')}`)
  const begun = days.filter((day) => day <= today)
  const byDay = new Map<string, DriverClockRecord[]>(begun.map((day) => [day, []]))
  for (const record of records) byDay.get(record.date)?.push(record)
  const inState = (code: string) =>
    begun.reduce<DriverClockRecord[]>(
      (found, day) => found.concat((byDay.get(day) ?? []).filter(({ i_kq_state }) => String(i_kq_state) === code)),
      [],
    )
  return {
    attended: records,
    rest: begun.filter((day) => day !== today && !byDay.get(day)?.length),
    late: inState('1'),
    notClocked: inState('2'),
  }
}

/** "59分钟", "2小时5分钟"; the last minute before a full hour reads "0小时59分钟". */
export function durationText(minutes: unknown): string {
  const exact = Number(minutes) || 0
  if (Math.round(exact) < 60) return `${Math.round(exact)}分钟`
  const rest = Math.floor(exact % 60)
  return `${Math.floor(exact / 60)}小时${rest ? `${rest}分钟` : ''}`
}
/** Minutes of all, each made a whole one before it is added. */
export const lateMinutes = (records: readonly DriverClockRecord[], whole: (minutes: number) => number = Math.round): number =>
  records.reduce((sum, { late_min }) => sum + whole(Number(late_min) || 0), 0)
