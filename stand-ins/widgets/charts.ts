import { defineComponent, h, shallowRef, useTemplateRef } from 'vue'
import { ChartBox } from '@/widgets/charts/index.ts'
import SafeHtml from '@/widgets/SafeHtml.vue'
import { useSortable } from '@/widgets/useSortable.ts'
import type { Entries } from './entry.ts'

const kinds = { 纯电动: 742, 插电混动: 268, 天然气: 184, 柴油: 92 }
const days = ['06-01', '06-02', '06-03', '06-04', '06-05', '06-06', '06-07']
const grid = { left: '15%', right: 16, top: 40, bottom: 48 }
const xAxis = { type: 'category', data: days, axisLabel: { rotate: 45 } }

const ring = {
  tooltip: {},
  legend: { orient: 'vertical', top: '15%', right: '10%' },
  series: [
    { type: 'pie', center: ['35%', '50%'], radius: ['55%', '75%'], data: Object.entries(kinds).map(([name, value]) => ({ name, value })) },
  ],
}
const bars = {
  tooltip: { trigger: 'axis' },
  legend: { top: 0 },
  grid,
  xAxis,
  yAxis: { type: 'value' },
  series: [
    { name: '总里程', type: 'bar', data: [1820, 1764, 2105, 2088, 2146, 2120, 1986] },
    { name: '工作时长', type: 'bar', data: [960, 935, 1120, 1098, 1132, 1116, 1040] },
  ],
}
const line = {
  tooltip: { trigger: 'axis' },
  grid,
  xAxis,
  yAxis: { type: 'value' },
  dataZoom: [{ type: 'slider', height: 16, bottom: 0 }, { type: 'inside' }],
  series: [{ name: '里程统计', type: 'line', data: [1820, 1764, 2105, 2088, 2146, 2120, 1986] }],
}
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
      环形: { option: ring },
      柱形: { option: bars },
      折线: { option: line },
      漏斗: { option: funnel },
      无数据: { option: {}, failed: true },
    },
  },
  SafeHtml: { widget: SafeHtml, cases: { 通知: { html: notice } } },
  useSortable: { widget: Tiles },
}
