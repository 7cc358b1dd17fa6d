import { defineComponent, h, shallowRef, useTemplateRef } from 'vue'
import { ChartBox } from '@/widgets/charts/index.ts'
import { lines, lyingBars, ring, uprightBars } from '@/widgets/charts/options.ts'
import SafeHtml from '@/widgets/SafeHtml.vue'
import { useSortable } from '@/widgets/useSortable.ts'
import type { Entries } from './entry.ts'

const kinds = Object.entries({ 纯电动: 742, 插电混动: 268, 天然气: 184, 柴油: 92 }).map(([name, value]) => ({ name, value }))
const days = ['06-01', '06-02', '06-03', '06-04', '06-05', '06-06', '06-07']
const mileage = [1820, 1764, 2105, 2088, 2146, 2120, 1986]
const funnel = {
  series: [{ type: 'funnel', left: '20%', width: '60%', data: [80, 45, 20].map((value) => ({ name: `${value}%`, value })) }],
}

const Tiles = defineComponent(() => {
  const items = shallowRef(['请假单', '加班单', '出差单', '报销单', '公出'])
  useSortable(useTemplateRef<HTMLElement>('tiles'), items)
  return () =>
    h(
      'section',
      { class: 'ui-tiles', ref: 'tiles' },
      items.value.map((name) => h('span', { key: name }, name)),
    )
})

const notice =
  '<h3>端午运营安排</h3><p>各线路<b style="color:red">按节日时刻表</b>发车。</p><ul><li>18路</li><li>28路</li></ul><script>0</script>'

export const charts: Entries = {
  ChartBox: {
    widget: ChartBox,
    cases: {
      环形: { option: ring('车辆类型', kinds) },
      图例在下: { option: ring('车辆类型', kinds, 'below') },
      柱形: { option: uprightBars(days, { 总里程: mileage, 工作时长: [960, 935, 1120, 1098, 1132, 1116, 1040] }) },
      横柱: { option: lyingBars('车辆', kinds, 'top') },
      折线: { option: lines(days, { 里程统计: mileage }) },
      一天: { option: lines(['06-01'], { 里程统计: [1820] }) },
      漏斗: { option: funnel },
      无数据: { option: {}, failed: true },
    },
  },
  SafeHtml: { widget: SafeHtml, cases: { 通知: { html: notice } } },
  useSortable: { widget: Tiles },
}
