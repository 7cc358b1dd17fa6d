import type { Id, NamedValue } from '@/clients/dispatch/records'
import { listOf } from '@/utils/list-of'
import type { ChartOption } from '@/widgets/charts'
import { lines, ring } from '@/widgets/charts/options'

type Figure = readonly [label: string, value: Id]

/** A statistic of the last thirty days as its card shows it. */
export interface DriverChart {
  title: string
  /** Beside the title. */
  figure?: Figure | undefined
  /** None when there is nothing to draw. */
  option?: ChartOption | undefined
  /** Below the chart. */
  sums?: readonly Figure[]
}

/** A line of its own, unless there is nothing to say. */
const unlessNone = (label: string, value: Id | null | undefined): Figure | undefined => (value ? [label, value] : undefined)
const sumOf = (values: readonly Id[]): string => values.reduce<number>((sum, value) => sum + (Number(value) || 0), 0).toFixed(2)

/** The kinds that occur, each name with its share of all. Counts may come as text. */
function shares(items: readonly NamedValue[]): { name: string; value: number }[] {
  const counts = items.map(({ name, value }) => ({ name, value: Number.parseInt(String(value), 10) || 0 }))
  const total = counts.reduce((sum, { value }) => sum + value, 0)
  return counts
    .filter(({ value }) => value > 0)
    .map(({ name, value }) => ({ name: `${name ?? ''}${((value / total) * 100).toFixed(2)}%`, value }))
}

export function vehicleChart({ items, index_data }: { items: NamedValue[]; index_data: Id }): DriverChart {
  const [title, kinds] = ['打卡统计', shares(listOf(items))]
  return { title, figure: unlessNone('打卡次数', index_data), option: kinds.length ? ring(title, kinds, 'below') : undefined }
}

/** A value for each day; no card without a list of days. */
function daily<Day extends { date: string }>(
  title: string,
  days: Day[] | undefined,
  figureOf: (day: Day) => Id,
  around: (sum: string) => Pick<DriverChart, 'figure' | 'sums'>,
): DriverChart | undefined {
  if (!Array.isArray(days)) return undefined
  const values = days.map(figureOf)
  const dates = days.map(({ date }) => date)
  return { title, option: days.length ? lines(dates, { [title]: values }) : undefined, ...around(sumOf(values)) }
}

export const mileageChart = ({ items, avg_odometer }: { items?: { date: string; odometer: Id }[]; avg_odometer: Id }) =>
  daily(
    '里程统计',
    items,
    ({ odometer }) => odometer,
    (sum) => ({ figure: ['日平均里程(KM)', avg_odometer], sums: [['总里程(KM)', sum]] }),
  )

export const operatingTimeChart = ({ items, avg_time }: { items?: { date: string; time: Id }[]; avg_time: Id }) =>
  daily(
    '运行时长统计',
    items,
    ({ time }) => time,
    (sum) => ({ figure: unlessNone('日平均运行时长(H)', avg_time), sums: [['总运行时长(H)', sum]] }),
  )

interface SpeedContent {
  items?: { date: string; speed: Id }[]
  avg_speed: Id
  all_odometer: Id
  all_time: Id
}
export const rangeTimeChart = ({ items, avg_speed, all_odometer, all_time }: SpeedContent) =>
  daily(
    '里程时长分析',
    items,
    ({ speed }) => speed,
    () => ({
      figure: ['时长平均运行里程(KM/H)', avg_speed],
      sums: [
        ['总里程(KM)', all_odometer],
        ['总运行时长(H)', all_time],
      ],
    }),
  )
