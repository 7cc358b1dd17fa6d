import type { Id, NamedValue } from '@/clients/dispatch/records'
import { readJson } from '@/clients/reply'
import type { ChartOption } from '@/widgets/charts'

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

/** Charts know no rem: a length of the page 375 px wide, on this phone. */
const px = (size: number) => (size * innerWidth) / 375
/** Without its own list a legend names the series when there is nothing to draw. */
const namesOf = (items: readonly NamedValue[]) => items.map(({ name }) => name)

export const ring = (name: string, items: readonly NamedValue[]): ChartOption => ({
  tooltip: {},
  legend: {
    type: 'scroll',
    orient: 'vertical',
    left: '61%',
    top: 'middle',
    height: px(160),
    padding: [0, 0, px(20), 0], // as high as the ring's middle
    textStyle: { width: px(120), overflow: 'break' },
    data: namesOf(items),
  },
  series: [{ type: 'pie', name, center: ['35%', '45%'], radius: ['55%', '75%'], legendHoverLink: false, data: numbered(items) }],
})

export const funnel = (name: string, items: readonly NamedValue[]): ChartOption => ({
  // Drawn as text, where a line ends with "\n".
  tooltip: { formatter: '{a}\n{b} : {c}辆' },
  legend: { bottom: '5%', data: namesOf(items) },
  series: [
    {
      type: 'funnel',
      name,
      ...{ left: '20%', top: '5%', bottom: '20%', width: '60%' },
      min: 0,
      max: 100,
      gap: 2,
      label: { position: 'inside' },
      emphasis: { label: { fontSize: px(18) } },
      data: numbered(items),
    },
  ],
})

/** Upright bars: one of each series at every name. */
export function uprightBars(names: readonly string[], series: Record<string, readonly Id[]>, legend = true): ChartOption {
  // Every name is written: many of them stand upright.
  const { rotate, width, bottom } = names.length > 12 ? { rotate: 90, width: 68, bottom: '30%' } : { rotate: 45, width: 62, bottom: '18%' }
  return {
    tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
    legend: { show: legend, top: 0 },
    grid: { left: '15%', right: '5%', top: legend ? '15%' : '5%', bottom },
    xAxis: { type: 'category', data: [...names], axisLabel: { interval: 0, rotate, width: px(width), overflow: 'truncate' } },
    yAxis: {},
    series: Object.entries(series).map(([name, data]) => ({ type: 'bar', name, data: [...data] })),
  }
}

/** Lying bars with their values at the right; the first item stands at the top, or at the foot. */
export const lyingBars = (name: string, items: readonly NamedValue[], first: 'top' | 'foot'): ChartOption => ({
  tooltip: {},
  legend: { bottom: 0 },
  grid: { left: '20%', right: '12%', top: '3%', bottom: '12%' },
  xAxis: { show: false },
  yAxis: {
    type: 'category',
    inverse: first === 'top',
    data: namesOf(items),
    axisLine: { show: false },
    axisLabel: { width: px(62), overflow: 'truncate' },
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
