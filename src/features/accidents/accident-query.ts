import type { AccidentQuery } from '@/clients/erp/accident'
import type { Id } from '@/clients/erp/types'
import { addDays } from '@/utils/date-format'

/** First and last day. */
export type Period = readonly [start: string, end: string]

export const wholeDays = ([begin, end]: Period) => ({ begin, end: `${end} 23:59:59` })

/** What the filter panel reports: codes of responsibility and a driver, '' for none. */
export interface AccidentFilter {
  workshop: readonly Id[]
  driver_id: Id
}

interface Question {
  period: Period
  vehicles: readonly Id[]
  /** Nothing until one was confirmed. */
  filter: AccidentFilter | undefined
}
/** Beside chosen vehicles the filter goes out whole, or not at all. */
export function queryOf({ period, vehicles, filter }: Question, besideVehicles: 'whole' | 'none'): AccidentQuery {
  const i_driver_id = filter?.driver_id ? [filter.driver_id] : []
  const i_accident_duty = filter?.workshop
  const days = wholeDays(period)
  if (!vehicles.length) return { ...days, ...(i_driver_id.length && { i_driver_id }), ...(i_accident_duty?.length && { i_accident_duty }) }
  const rest = besideVehicles === 'whole' && { i_driver_id, ...(i_accident_duty && { i_accident_duty }) }
  return { ...days, ...rest, i_vehicle_id: vehicles }
}

/** The thirty days before today, with days of one digit as the service takes them here: "2024-05-9". */
export function headerWindow(today: Date): { begin: string; end: string } {
  const [begin, end] = [-30, 0].map((days) => addDays(today, days).replace(/-0(?=\d$)/, '-')) as [string, string]
  return { begin, end: `${end} 23:59:59` }
}
