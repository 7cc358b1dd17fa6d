import type { Id, NamedValue } from '@/clients/dispatch/records'
import { readJson } from '@/clients/reply'
import type { ChartOption } from './ChartBox.vue'

/** Charts know no rem: a length of the page 375 px wide, on this phone. */
export const px = (size: number): number => (size * innerWidth) / 375

/** Values come as numbers or as their text; none counts as 0, and NaN stands for anything else. */
const numberOf = (value: unknown): number => Number(readJson<unknown>(String(value ?? 0), Number.NaN))

export interface NumberedValue {
  name: string
  value: number
}
export const numbered = (items: readonly NamedValue[]): NumberedValue[] =>
  items.map(({ name, value }) => ({ name, value: numberOf(value) }))

/** For legends that say how many there are of each. */
export const valueWithName = ({ name, value }: NamedValue): NamedValue => ({ name: [name, value].join(' '), value })

/** Without its own list a legend names the series when there is nothing to draw. */
export const namesOf = (items: readonly NamedValue[]): string[] => items.map(({ name }) => name ?? '')

const RINGS = {
  right: () => ({
    legend: {
      type: 'scroll',
      orient: 'vertical',
      left: '61%',
      top: 'middle',
      height: px(160),
      padding: [0, 0, px(20), 0], // as high as the ring's middle
      textStyle: { width: px(120), overflow: 'break' },
    },
    place: { center: ['35%', '45%'], radius: ['55%', '75%'] },
  }),
  below: () => ({ legend: { bottom: '5%', left: 'center' }, place: { center: ['50%', '29%'], radius: ['30%', '50%'] } }),
} satisfies Record<string, () => Pick<ChartOption, 'legend'> & { place: object }>

/** A ring with its legend at the right, where `RingTotal` fits into its middle, or below it. */
export function ring(name: string, items: readonly NamedValue[], legendAt: keyof typeof RINGS = 'right'): ChartOption {
  const { legend, place } = RINGS[legendAt]()
  return {
    tooltip: {},
    legend: { ...legend, data: namesOf(items) },
    series: [{ type: 'pie', name, ...place, legendHoverLink: false, data: numbered(items) }],
  }
}

/** Upright bars: one of each series at every name. */
export function uprightBars(names: readonly string[], series: Record<string, readonly Id[]>, legend = true): ChartOption {
  // Every name is written: many of them stand upright.
  const { rotate, bottom } = names.length > 12 ? { rotate: 90, bottom: '30%' } : { rotate: 45, bottom: '24%' }
  return {
    tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
    legend: { show: legend, top: 0 },
    grid: { left: '15%', right: '5%', top: legend ? '15%' : '5%', bottom },
    xAxis: {
      type: 'category',
      data: names.map((name) => name ?? ''),
      axisLabel: { interval: 0, rotate, width: px(76), overflow: 'truncate' },
    },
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

/** Below the plot of `lines`. Its handles are 16 to see and 44 to hit: a clear border counts, and moves the slider by its width. */
function slider(percent: number) {
  const clear = { borderColor: 'transparent', borderWidth: px(28) }
  return {
    type: 'slider' as const,
    end: percent,
    ...{ left: px(23), right: px(37), bottom: px(28), height: px(16) },
    handleStyle: clear,
    emphasis: { handleStyle: clear },
  }
}

/** A line for each series over days or moments. The slider and two fingers choose the part shown, at first `percent` of it. */
export const lines = (names: readonly string[], series: Record<string, readonly Id[]>, percent = 100): ChartOption => ({
  tooltip: { trigger: 'axis' },
  grid: { top: '15%', left: px(38), right: px(22), bottom: px(66) },
  xAxis: { type: 'category', data: names.map((name) => name ?? '') },
  yAxis: { type: 'value' },
  // A wheel alone scrolls the page.
  dataZoom: [slider(percent), { type: 'inside', end: percent, zoomOnMouseWheel: 'ctrl' }],
  series: Object.entries(series).map(([name, data]) => ({
    ...{ type: 'line', name, smooth: true, sampling: 'lttb', data: [...data] },
    showSymbol: names.length === 1, // a single point makes no line
  })),
})
