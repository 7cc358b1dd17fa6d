import { defineComponent, h, useTemplateRef } from 'vue'
import type { PathLook } from '@/clients/map/index.ts'
import { fromCommands, GREEN_START_LOOK, LINE_LOOK, stopPoints, useMap } from '@/widgets/map/index.ts'
import { lines } from '../company/lines.ts'
import type { Entries } from './entry.ts'

const LineMap = defineComponent(
  ({ look }: { look: PathLook }) => {
    const line = lines[0]?.id ?? 0
    useMap(useTemplateRef<HTMLElement>('area'), { zoom: 13, scale: { corner: 'LT' } }, async (map) => {
      const [path, stations] = await Promise.all([fromCommands.path(line), fromCommands.stations(line)])
      map.points({ onTap: (key, at) => map.info(at, stations[Number(key)]?.info ?? []) }).set(stopPoints(stations))
      const way = await map.paths(look)
      way?.set([{ name: '轨迹0', points: path }], true)
    })
    return () => h('div', { ref: 'area', style: 'height: 60vh' })
  },
  { props: ['look'] },
)

export const maps: Entries = { useMap: { widget: LineMap, cases: { 线路: { look: LINE_LOOK }, 绿色起点: { look: GREEN_START_LOOK } } } }
