import type { DayAttendanceRecord } from '@/clients/erp/attendance'
import { addDays } from '@/utils/date-format'

const TONES: Record<string, string> = { 0: '', 1: 'is-blue', 2: 'is-orange', 3: 'is-red' }

/** The dot under each day by its plain date, "2024-5-7": rest has none, and the last record of a day holds. */
export const dayDots = (records: readonly DayAttendanceRecord[]): Map<string, string> =>
  new Map(records.map(({ day, state }) => [addDays(day, 0, 'plain'), TONES[String(state)] ?? 'is-green']))
