import type { LineFigures } from '@/clients/dispatch/line-monitor'
import type { Id } from '@/clients/dispatch/records'

/** What the strip above the stations shows of a line. */
export interface DispatchContent {
  dateList: { title: string; date: Id }[]
  CompleteDispatchCount: Id
  CurrentDispatchCount: Id
  CompletionRate: number
  CurrentCompleteDispatchCount: Id
  current_start_dispatch_count: Id
  onTimeRate: number
}

/** Whole percent, from the quotient's first two decimals; 0 where there is nothing to divide by. */
export function percent(part: unknown, whole: unknown): number {
  const quotient = Number(part) / Number(whole)
  return Number.isFinite(quotient) ? Math.round(Number(quotient.toFixed(2)) * 100) : 0
}

/** Without figures all of it is 0. */
export const dispatchContent = (figures: Partial<LineFigures> = {}): DispatchContent => ({
  dateList: [
    { title: '车辆总数', date: figures.VehicleCount ?? '0' },
    { title: '上行', date: figures.VehicleCountUP ?? '0' },
    { title: '下行', date: figures.VehicleCountDown ?? '0' },
    { title: '运营离线', date: figures.VehicleCountOperationOff ?? '0' },
    { title: '离线', date: figures.VehicleCountOff ?? '0' },
  ],
  CompleteDispatchCount: figures.CompleteDispatchCount ?? 0,
  CurrentDispatchCount: figures.CurrentDispatchCount ?? 0,
  CompletionRate: percent(figures.CompleteDispatchCount, figures.CurrentDispatchCount),
  CurrentCompleteDispatchCount: figures.CurrentCompleteDispatchCount ?? 0,
  current_start_dispatch_count: figures.current_start_dispatch_count ?? 0,
  onTimeRate: percent(figures.CurrentCompleteDispatchCount, figures.current_start_dispatch_count),
})

/** First and last departure of a direction. */
export const departures = (figures: LineFigures | undefined, type: 1 | 2) =>
  type === 1
    ? { time_start: figures?.FirstDispatchUp, time_end: figures?.LastDispatchUp }
    : { time_start: figures?.FirstDispatchDown, time_end: figures?.LastDispatchDown }
