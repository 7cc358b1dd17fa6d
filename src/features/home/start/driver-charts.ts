import type { Id } from '@/clients/erp/types'

interface NamedValue {
  name: string
  value: Id
}

/** The kinds that occur, each name with its share of all. Counts may come as text. */
export function shares(items: readonly NamedValue[]): { name: string; value: number }[] {
  const counts = items.map(({ name, value }) => ({ name, value: Number.parseInt(String(value), 10) || 0 }))
  const total = counts.reduce((sum, { value }) => sum + value, 0)
  return counts
    .filter(({ value }) => value > 0)
    .map(({ name, value }) => ({ name: `${name}${((value / total) * 100).toFixed(2)}%`, value }))
}

export const sumOf = (values: readonly Id[]): string => values.reduce<number>((sum, value) => sum + (Number(value) || 0), 0).toFixed(2)

/** Whether a figure is worth a line: neither missing, empty nor the number 0. */
export const isGiven = (value: unknown): boolean => value !== undefined && value !== null && value !== '' && value !== 0

export const ringOption = (items: readonly NamedValue[]) => ({
  tooltip: { trigger: 'item' as const },
  legend: { bottom: '5%', left: 'center' },
  series: [{ name: '打卡统计', type: 'pie' as const, center: ['50%', '38%'], radius: ['30%', '50%'], data: shares(items) }],
})

export const lineOption = (name: string, dates: readonly string[], values: readonly Id[]) => ({
  tooltip: { trigger: 'axis' as const },
  grid: { top: '15%', left: '10%', right: '4%', bottom: 64 },
  xAxis: { type: 'category' as const, data: [...dates] },
  yAxis: { type: 'value' as const },
  dataZoom: [{ type: 'slider' as const, startValue: dates[0], height: 20, bottom: 4 }, { type: 'inside' as const }],
  series: [{ name, type: 'line' as const, smooth: true, data: [...values] }],
})
