import type { LineFigures } from '@/clients/dispatch/line-monitor'
import type { Id } from '@/clients/dispatch/records'

/** What the strip above the stations shows of a line. */
export interface DispatchContent {
  dateList: { title: string; date: Id }[]
  CompleteDispatchCount: Id
  CurrentDispatchCount: Id
  CompletionRate: Id
  CurrentCompleteDispatchCount: Id
  current_start_dispatch_count: Id
  onTimeRate: Id
}

/** Whole percent, from the quotient's first two decimals; 0 where there is nothing to divide by. */
export function percent(part: unknown, whole: unknown): number {
  const quotient = Number(part) / Number(whole)
  return Number.isFinite(quotient) ? Math.round(Number(quotient.toFixed(2)) * 100) : 0
}

/** Nobody knows a line's figures before they have come; one that the service leaves out is 0. */
export function dispatchContent(figures?: Partial<LineFigures>): DispatchContent {
  const of = (name: keyof LineFigures) => (figures ? (figures[name] ?? 0) : '--')
  const rate = (part: keyof LineFigures, whole: keyof LineFigures) => (figures ? percent(figures[part], figures[whole]) : '--')
  return {
    dateList: [
      { title: '车辆总数', date: of('VehicleCount') },
      { title: '上行', date: of('VehicleCountUP') },
      { title: '下行', date: of('VehicleCountDown') },
      { title: '运营离线', date: of('VehicleCountOperationOff') },
      { title: '离线', date: of('VehicleCountOff') },
    ],
    CompleteDispatchCount: of('CompleteDispatchCount'),
    CurrentDispatchCount: of('CurrentDispatchCount'),
    CompletionRate: rate('CompleteDispatchCount', 'CurrentDispatchCount'),
    CurrentCompleteDispatchCount: of('CurrentCompleteDispatchCount'),
    current_start_dispatch_count: of('current_start_dispatch_count'),
    onTimeRate: rate('CurrentCompleteDispatchCount', 'current_start_dispatch_count'),
  }
}

/** First and last departure of a direction. */
export const departures = (figures: LineFigures | undefined, type: 1 | 2) =>
  type === 1
    ? { time_start: figures?.FirstDispatchUp, time_end: figures?.LastDispatchUp }
    : { time_start: figures?.FirstDispatchDown, time_end: figures?.LastDispatchDown }
