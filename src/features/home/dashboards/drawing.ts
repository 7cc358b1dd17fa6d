import type { Id, NamedValue } from '@/clients/dispatch/records'
import type { ChartOption } from '@/widgets/charts'
import { namesOf, numbered, px } from '@/widgets/charts/options'

/** What a card shows of its reply. */
export interface Drawing {
  option: ChartOption
  /** In the middle of a ring. */
  total?: Id
  /** Over the chart. */
  average?: string
}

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
