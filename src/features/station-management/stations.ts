import type { Id, StationRecord } from '@/clients/dispatch/records'
import { sameId } from '@/clients/reply'
import { directionMark } from '@/utils/line-name-text'
import type { Choice } from '@/widgets/fields'
import { isLine } from '@/widgets/tree/node-kind'
import { childrenOf, type TreeNode } from '@/widgets/tree/tree-index'

/** The points of a stop, by the numbers under which they are stored. */
export const POINTS = {
  1: { name: '进站', button: '站前', lat: 'enter_lat', lng: 'enter_lng', state: 'enter_an_state' },
  2: { name: '站中', button: '站中', lat: 'lat', lng: 'lng', state: 'an_state' },
  3: { name: '出站', button: '站后', lat: 'out_lat', lng: 'out_lng', state: 'out_an_state' },
} as const
export type StationPointKind = keyof typeof POINTS
export const KINDS: readonly StationPointKind[] = [1, 2, 3]

export const CAPTURED = '已采集'
export const MISSING = '未采集'

/** The list with what is stored of one stop by now. */
export const withStored = (list: readonly StationRecord[], station_id: Id, stored: Partial<StationRecord>): StationRecord[] =>
  list.map((station) => (sameId(station.station_id, station_id) ? { ...station, ...stored } : station))

/** The list with a point that was just captured; nothing when it no longer holds the stop. */
export function withPoint(
  list: readonly StationRecord[],
  station_id: Id,
  kind: StationPointKind,
  place: { lat: string; lng: string },
): StationRecord[] | undefined {
  const { lat, lng, state } = POINTS[kind]
  if (!list.some((station) => sameId(station.station_id, station_id))) return undefined
  return withStored(list, station_id, { [lat]: place.lat, [lng]: place.lng, [state]: CAPTURED })
}

/** The line to begin with: the first one, company by company. */
export function firstLine(tree: TreeNode): TreeNode | undefined {
  for (const node of childrenOf(tree)) {
    const line = isLine(node) ? node : firstLine(node)
    if (line) return line
  }
  return undefined
}

/** The place of a new stop as the service counts it: behind the one with this name. */
export function orderChoices(list: readonly StationRecord[]): Choice[] {
  const stations = list.map(({ station_name }, i) => ({ id: i + 2, name: station_name }))
  return [{ id: 0, name: '最前' }, { id: lastPlace(list), name: LAST }, ...stations]
}
export const LAST = '最后'
export const lastPlace = (list: readonly StationRecord[]): number => list.length + 2

/** A stop's full name follows its short one; what it says of the direction stays. */
export const fullName = (shortName: string, before: string): string => shortName + directionMark(before)

/** What is wrong with a stop's radius. */
export function radiusFault(radius: Id): string {
  if (radius === '') return '半径不能为空！'
  return Number(radius) <= 1000 ? '' : '半径不能大于1000！'
}
