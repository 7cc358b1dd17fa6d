import type { AttendanceApi, DayAttendanceRecord, OvertimeOrder, PunchStep } from '@/clients/erp/attendance'
import { sameId } from '@/clients/reply'
import { LEAVE_NAMES } from '@/utils/leave-names'

type Context<Name extends keyof typeof AttendanceApi> = Awaited<ReturnType<(typeof AttendanceApi)[Name]>>['context']
export type LeaveRow = Context<'RestStatistics/GetRecordDetail'>[number]
export type TripRow = Context<'TripRecord/GetSummaryByUser'>['record_list'][number]

/** One record behind a figure, as the list shows it. */
export interface DetailRow {
  first: string
  second?: string
  label?: string | undefined
  /** What it adds to the sum of all. */
  fee?: unknown
}

const DAY_STATES: Record<string, string> = { 0: '休息', 1: '正常', 2: '外勤', 3: '旷工' }
export const dayRow = ({ day_str, state }: DayAttendanceRecord): DetailRow => ({ first: day_str ?? '', label: DAY_STATES[String(state)] })

const PUNCH_LABELS: Record<string, (minutes: unknown) => string> = {
  1: () => '正常',
  2: (minutes) => `迟到${minutes}分钟`,
  3: (minutes) => `早退${minutes}分钟`,
  4: () => '外勤',
  5: () => '缺卡',
  10: (minutes) => `旷工早退${minutes}分钟`,
  11: (minutes) => `旷工迟到${minutes}分钟`,
}
export const punchRow = ({ kq_date_str, ls_time, sj_time, state, value }: PunchStep): DetailRow => ({
  first: `${kq_date_str ?? ''}${String(state) === '0' ? '' : ' '}${ls_time ?? ''}`,
  second: sameId(state, 5) ? '未打卡' : `打卡时间:${sj_time ?? ''}`,
  label: PUNCH_LABELS[String(state)]?.(value ?? 0),
})

/** Only what was approved is paid. */
export const overtimeRow = ({ hour, fee, start_time, end_time, type_name, state }: OvertimeOrder): DetailRow => ({
  first: `${hour ?? ''}小时 \u00A0总金额${fee ?? 0}元`,
  second: [start_time, end_time].map((time) => String(time ?? '').slice(0, 16)).join('-'),
  label: type_name,
  fee: sameId(state, 2) ? fee : 0,
})

export const leaveRow = ({ type_child, duration, date }: LeaveRow): DetailRow => ({
  first: `${duration ?? ''}${Number(type_child) <= 2 ? '小时' : '天'}`,
  second: String(date ?? '').slice(0, 10),
  label: LEAVE_NAMES[Number(type_child)],
})
export const tripRow = ({ type_child, duration, str_duration, start_and_end }: TripRow): DetailRow => ({
  first: sameId(type_child, 5) ? `${duration ?? ''}天` : `出差时长：${str_duration ?? ''}`,
  second: start_and_end,
  label: '出差',
})

/** The dot on a row: checked, or not yet or in vain. */
export const dotOf = (checkState: unknown): string =>
  checkState == null || checkState === '' ? '' : (['is-red', 'is-blue', 'is-red', 'is-red'][Number(checkState)] ?? '')

/** Days to come have no records: the running month is listed up to now. */
export const endOfDays = (end: string, now: string): string => (end.slice(0, 7) === now.slice(0, 7) ? now : end)
