import type { MonthAttendanceTotals, OvertimeTotals } from '@/clients/erp/attendance'
import { LEAVE_NAMES } from '@/utils/leave-names'

/** What the lists behind a figure are asked for; `model` is 0 attendance, 1 overtime, 2 leave, 3 trips. */
export interface StatisticsDetailQuery {
  model: number
  type: number
  start_date: string
  end_date: string
  /** Only for lists of days. */
  kqState?: number
}
type Link = Pick<StatisticsDetailQuery, 'model' | 'type' | 'kqState'>

export interface Figure {
  label: string
  value: number | string
  /** What a tap lists; nothing behind an amount of money. */
  link?: Link
}

/** Until an answer has come; what that lacks is 0. */
const UNKNOWN = '--'

type Totals = Partial<MonthAttendanceTotals>
const COMMUTING: [label: string, field: Exclude<keyof Totals, 'detail'>, type: number, kqState?: number][] = [
  ['出勤 (天)', 'cq_count', 1, 1],
  ['休息 (天)', 'xx_count', 6, 0],
  ['外勤 (天)', 'wq_count', 4, 2],
  ['迟到 (次)', 'cd_count', 2],
  ['早退 (次)', 'zt_count', 3],
  ['缺卡 (次)', 'qk_count', 5],
  ['旷工 (天)', 'kg_count', 5, 3],
]
export const commutingFigures = (totals: Totals | undefined): Figure[] =>
  COMMUTING.map(([label, field, type, kqState]) => ({
    label,
    value: totals ? (totals[field] ?? 0) : UNKNOWN,
    link: { model: 0, type, ...(kqState !== undefined && { kqState }) },
  }))

const OVERTIME: [label: string, field: keyof OvertimeTotals, type?: number][] = [
  ['工作日加班 (小时)', 'work_hours', 3],
  ['休息日加班 (小时)', 'rest_hours', 2],
  ['节假日加班 (小时)', 'holiday_hours', 1],
  ['工作日加班总金额', 'work_fee'],
  ['休息日加班总金额', 'rest_fee'],
  ['节假日加班总金额', 'holiday_fee'],
]
export const overtimeFigures = (totals: Partial<OvertimeTotals> | undefined): Figure[] =>
  OVERTIME.map(([label, field, type]) => ({
    label,
    value: totals ? (totals[field] ?? 0) : UNKNOWN,
    ...(type && { link: { model: 1, type } }),
  }))

/** In the order to show; trips count as a kind of their own. */
const TRIP = 14
const LEAVES = [1, 2, TRIP, 5, 4, 6, 7, 8, 9, 3, 10, 11, 12, 13]
export function leaveFigures(entries: readonly { type: unknown; hour: number }[] | undefined): Figure[] {
  const hours = new Map(entries?.map(({ type, hour }) => [Number(type), hour]))
  return LEAVES.map((type) => ({
    label: type === TRIP ? '出差 (天)' : `${LEAVE_NAMES[type]} (${type < 3 ? '小时' : '天'})`,
    value: entries ? (hours.get(type) ?? 0) : UNKNOWN,
    link: type === TRIP ? { model: 3, type: 10 } : { model: 2, type },
  }))
}
