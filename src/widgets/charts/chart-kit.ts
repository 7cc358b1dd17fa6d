import { BarChart, FunnelChart, LineChart, PieChart } from 'echarts/charts'
import { DataZoomComponent, GridComponent, LegendComponent, TitleComponent, TooltipComponent } from 'echarts/components'
import { type ECharts, init, use } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'
import { px } from './options'

use([
  BarChart,
  FunnelChart,
  LineChart,
  PieChart,
  DataZoomComponent,
  GridComponent,
  LegendComponent,
  TitleComponent,
  TooltipComponent,
  CanvasRenderer,
])

/** The look of every chart, from the page's own variables: an option only says what is drawn and where. */
function look() {
  const variables = getComputedStyle(document.documentElement)
  const value = (name: string) => variables.getPropertyValue(name).trim()
  const text = { color: value('--ink-2'), fontSize: px(12), fontFamily: value('--font') }
  const hairline = { lineStyle: { color: value('--hairline') } }
  const axis = { axisTick: { show: false }, axisLine: hairline, axisLabel: text, splitLine: hairline }
  return {
    color: [1, 2, 3, 4, 5, 6, 7].map((number) => value(`--chart-${number}`)),
    textStyle: text,
    title: { textStyle: { ...text, fontSize: px(14), fontWeight: 400 } },
    legend: {
      icon: 'circle',
      itemWidth: px(10),
      itemHeight: px(10),
      itemGap: px(14),
      textStyle: { ...text, fontSize: px(14), color: value('--ink') },
    },
    // Drawn as text: names come from servers.
    tooltip: { renderMode: 'richText', confine: true },
    categoryAxis: axis,
    valueAxis: axis,
    bar: { barMaxWidth: px(12), itemStyle: { borderRadius: [px(3), px(3), 0, 0] } },
    funnel: { label: { color: value('--ink'), fontSize: px(14) } },
    dataZoom: {
      ...{ backgroundColor: value('--inset'), fillerColor: value('--accent-tint'), borderColor: 'transparent' },
      ...{ showDetail: false, brushSelect: false, moveHandleSize: 0, handleIcon: 'circle', handleSize: '100%' },
      handleStyle: { color: value('--accent'), borderWidth: 0 },
      dataBackground: { lineStyle: { opacity: 0 }, areaStyle: { opacity: 0 } },
      selectedDataBackground: { lineStyle: { opacity: 0 }, areaStyle: { opacity: 0 } },
    },
    pie: { label: { show: false }, itemStyle: { borderColor: value('--surface'), borderWidth: 2 } },
  }
}

/** A finger that goes up or down scrolls the page, as if it had let go of the chart. Sideways and two fingers are the chart's. */
function letScroll(box: HTMLElement, chart: ECharts) {
  let start: Touch | undefined
  const listen = (name: 'touchstart' | 'touchmove', run: (event: TouchEvent) => void) =>
    box.addEventListener(name, run, { capture: true, passive: true })
  listen('touchstart', ({ touches }) => void (start = touches.length === 1 ? touches[0] : undefined))
  listen('touchmove', (event) => {
    const [now] = event.touches
    if (!start || !now) return
    const isUpright = Math.abs(now.clientY - start.clientY) > Math.abs(now.clientX - start.clientX)
    start = undefined // The first move decides.
    if (isUpright) chart.getZr().handler.dispatch('mouseup', { zrX: -1, zrY: -1, event })
  })
}

export function createChart(box: HTMLElement): ECharts {
  const chart = init(box, look())
  letScroll(box, chart)
  return chart
}
