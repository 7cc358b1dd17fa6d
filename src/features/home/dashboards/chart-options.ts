import type { Id, NamedValue } from '@/clients/dispatch/records'
import { readJson } from '@/clients/reply'
import type { ChartBox } from '@/widgets/charts'

export type ChartOption = InstanceType<typeof ChartBox>['$props']['option']

/** What a card shows of its reply. */
export interface Drawing {
  option: ChartOption
  /** In the middle of a ring. */
  total?: Id
  /** Over the chart. */
  average?: string
}

/** Values come as numbers or as their text; NaN for what is neither. */
const numberOf = (value: unknown): number => Number(readJson<unknown>(String(value), Number.NaN))

export interface NumberedValue {
  name: string
  value: number
}
export const numbered = (items: readonly NamedValue[]): NumberedValue[] =>
  items.map(({ name, value }) => ({ name, value: numberOf(value) }))

export const valueWithName = ({ name, value }: NamedValue): NamedValue => ({ name: `${name} ${value}`, value })

export const ring = (name: string, items: readonly NamedValue[]): ChartOption => ({
  tooltip: {},
  legend: { type: 'scroll', orient: 'vertical', top: '10%', bottom: '10%', right: '8%' },
  series: [{ type: 'pie', name, center: ['35%', '45%'], radius: ['55%', '75%'], legendHoverLink: false, data: numbered(items) }],
})

export const funnel = (name: string, items: readonly NamedValue[]): ChartOption => ({
  // Drawn as text, where a line ends with "\n".
  tooltip: { formatter: '{a}\n{b} : {c}辆' },
  legend: { bottom: '5%' },
  series: [
    {
      type: 'funnel',
      name,
      ...{ left: '20%', top: '5%', bottom: '20%', width: '60%' },
      min: 0,
      max: 100,
      gap: 2,
      label: { position: 'inside' },
      data: numbered(items),
    },
  ],
})

/** Upright bars: one of each series at every name. */
export const uprightBars = (names: readonly string[], series: Record<string, readonly Id[]>): ChartOption => ({
  tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
  legend: { top: 0 },
  grid: { left: '15%', right: '5%', top: '15%', bottom: '18%' },
  xAxis: { type: 'category', data: [...names], axisLabel: { rotate: 45, interval: 0 } },
  yAxis: {},
  series: Object.entries(series).map(([name, data]) => ({ type: 'bar', name, data: [...data] })),
})

/** Lying bars with their values at the right; the first item stands at the top, or at the foot. */
export const lyingBars = (name: string, items: readonly NamedValue[], first: 'top' | 'foot'): ChartOption => ({
  tooltip: {},
  legend: { bottom: 0 },
  grid: { left: '20%', right: '12%', top: '3%', bottom: '12%' },
  xAxis: { show: false },
  yAxis: {
    type: 'category',
    inverse: first === 'top',
    data: items.map((item) => item.name),
    axisLine: { show: false },
    axisLabel: { width: innerWidth / 6, overflow: 'truncate' },
  },
  series: [
    {
      type: 'bar',
      name,
      itemStyle: { borderRadius: [0, 3, 3, 0] },
      label: { show: true, position: 'right' },
      data: numbered(items),
    },
  ],
})
