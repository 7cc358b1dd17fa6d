import { defineComponent, h, useTemplateRef } from 'vue'
import { type PathLook, toMapPoint } from '@/clients/map/index.ts'
import { GREEN_START_LOOK, LINE_LOOK, stopPoints, useMap } from '@/widgets/map/index.ts'
import { lines, stations } from '../company/lines.ts'
import type { Entries } from './entry.ts'

const [line] = lines
const way = line?.path[1].map(({ lat, lng }) => toMapPoint(lat, lng)) ?? []
const stops = stations
  .filter(({ lineId, direction }) => lineId === line?.id && direction === 1)
  .map(({ lat, lng, name }) => ({ at: toMapPoint(lat, lng), name }))

const LineMap = defineComponent(
  ({ look }: { look: PathLook }) => {
    useMap(useTemplateRef<HTMLElement>('area'), { scale: { corner: 'LT' } }, async (map) => {
      map.points({ onTap: (key, at) => map.info(at, [stops[Number(key)]?.name ?? '']) }).set(stopPoints(stops))
      const paths = await map.paths(look)
      paths?.set([{ name: '轨迹0', points: way }], true)
    })
    return () => h('div', { ref: 'area', style: 'height: 60vh' })
  },
  { props: ['look'] },
)

export const maps: Entries = { useMap: { widget: LineMap, cases: { 线路: { look: LINE_LOOK }, 绿色起点: { look: GREEN_START_LOOK } } } }
