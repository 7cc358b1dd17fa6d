import { shallowRef, watch } from 'vue'
import type { Id, StationRecord } from '@/clients/dispatch/records'
import { StationEditCommandClient } from '@/clients/dispatch/station-edit'
import type { LngLat } from '@/clients/map'
import { newestOnly } from '@/shell/latest'
import { useSharedState } from '@/shell/shared-state'
import { pageOf, usePagedList } from '@/widgets/lists'
import { type Direction, way, wayOf } from '@/widgets/map'
import type { TreeNode } from '@/widgets/tree/tree-index'
import { withWait } from '@/widgets/wait'
import { captureOptions } from './capture-options'

/** A line's shape on the map; nothing when no answer came. Other than elsewhere, only the text "200" brings one. */
export async function lineShape(line_id: Id, direction: Direction): Promise<LngLat[] | undefined> {
  const { content } = await StationEditCommandClient.get_line_anchor_info(way(line_id, direction))
  return content && (content.result === '200' ? wayOf(content.items) : [])
}

export type LineStations = ReturnType<typeof useLineStations>
/** The stops and the shape of one line in one direction, which the screens opened from here find in the shared state. */
export function useLineStations() {
  const shared = useSharedState()
  const line = shallowRef<TreeNode>()
  const up_down_type = shallowRef<Direction>('1')

  const stations = usePagedList<StationRecord>({
    more: 'never',
    async load() {
      const { collect_type } = captureOptions()
      const asked = { line_id: line.value?.id ?? '', up_down_type: up_down_type.value, i_type: '0', collect_type }
      return pageOf(await StationEditCommandClient.get_station_info_for_app(asked), ({ items }) => items)
    },
    // A lost answer has no words: on the road it leaves the stops as they are.
    onRefused: () => void (stations.rows = []),
  })
  const shape = shallowRef<LngLat[]>()
  watch(
    () => stations.rows,
    (rows) => void (shared.siteCollectionList = rows as StationRecord[]),
    { flush: 'sync', immediate: true },
  )
  /** Takes stops as they are by now; a list that is on its way may still have them as they were. */
  function keep(rows: readonly StationRecord[]) {
    stations.rows = rows
    if (stations.waiting) void stations.reload()
  }
  // Whoever corrects a stop puts it in there: until the list comes anew, the next capture would write the earlier values back.
  watch(
    () => shared.siteCollectionList,
    (rows) => void (rows !== stations.rows && keep(rows)),
    { flush: 'sync' },
  )
  watch(shape, (points = []) => void (shared.anchorPointList = points), { flush: 'sync', immediate: true })

  const ask = newestOnly()
  async function loadShape() {
    const isNewest = ask()
    const found = line.value && (await lineShape(line.value.id, up_down_type.value))
    const points = found ?? shape.value ?? []
    // The same shape again leaves the map as the surveyor has moved it.
    if (isNewest() && String(points) !== String(shape.value)) shape.value = points
  }

  /** False when the stops didn't come. */
  async function load(): Promise<boolean> {
    if (!line.value) return false
    const [came] = await Promise.all([stations.reload(), loadShape()])
    return came
  }

  /** Another line or direction: nothing of the earlier one stays, or captures would hit its stops. */
  function choose(chosen: TreeNode | undefined, direction = up_down_type.value) {
    line.value = chosen
    up_down_type.value = direction
    shared.surveyed = { line: chosen, direction }
    stations.rows = []
    shape.value = undefined
    void withWait(load())
  }

  return { line, up_down_type, stations, keep, shape, load, choose, swap: () => choose(line.value, up_down_type.value === '1' ? '2' : '1') }
}
