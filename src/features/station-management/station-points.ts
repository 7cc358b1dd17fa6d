import type { Id, StationRecord } from '@/clients/dispatch/records'
import { type LngLat, type MapPoint, toMapPoint } from '@/clients/map'
import { sameId } from '@/clients/reply'
import hereIcon from '@/look/drawings/here.svg'
import pointIcon from '@/look/drawings/point.svg'
import chosenIcon from '@/look/drawings/stop-chosen.svg'
import { isPlace, stopInfo, stopPoints } from '@/widgets/map'
import { hasThreePoints, type StationCaptureOptions } from './capture-options'
import { MISSING, POINTS, type StationPointKind } from './stations'

const NOWHERE: LngLat = [0, 0]
const placeOf = (station: StationRecord, kind: StationPointKind): LngLat => {
  const { lat, lng, state } = POINTS[kind]
  return station[state] === MISSING ? NOWHERE : toMapPoint(station[lat], station[lng])
}

export interface StationLook {
  options: StationCaptureOptions
  /** The stop that the user came for. */
  chosen?: Id
  /** Whether the ends of the line are named. */
  ends?: boolean
}

/** The captured points of a line. Their keys tell the place in the list and, for those before and behind a stop, which one it is. */
export function stationPoints(list: readonly StationRecord[], { options, chosen, ends }: StationLook): MapPoint[] {
  const isChosen = (i: number) => sameId(list[i]?.station_id, chosen)
  const stops = list.map((station, i) => {
    const isEnd = i === 0 || i === list.length - 1
    const named = isChosen(i) || (ends && isEnd)
    const name = options.showStationName ? `${i + 1}.${station.simple_name ?? ''}` : named ? station.station_name : undefined
    return { at: placeOf(station, 2), name }
  })
  const points = stopPoints(stops).map((point) => {
    const i = Number(point.key)
    if (!isChosen(i)) return point
    const onTheWay = i > 0 && i < list.length - 1
    return {
      ...point,
      ...(onTheWay && { icon: { ...point.icon, src: chosenIcon } }),
      label: point.label && { ...point.label, stays: true },
    }
  })
  if (!hasThreePoints(options)) return points

  const around = (kind: 1 | 3) =>
    list.map((station, i): MapPoint => ({ key: `${i}.${kind}`, at: placeOf(station, kind), icon: { src: pointIcon, size: [10, 10] } }))
  return [...[...around(1), ...around(3)].filter(({ at }) => isPlace(at)), ...points]
}

/** What a tap on a point tells. */
export function pointInfo(list: readonly StationRecord[], key: string): string[] {
  const [at, kind = 2] = key.split('.').map(Number)
  const station = list[at ?? -1]
  if (!station) return []
  const { name, lng, lat } = POINTS[kind as StationPointKind]
  const which = kind === 2 ? '' : ` <${name}>`
  return stopInfo(`${station.i_seq ?? ''}. ${station.station_name ?? ''}${which}`, station[lng], station[lat], station.azimuth)
}

export const herePoint = (at: LngLat): MapPoint[] => (isPlace(at) ? [{ key: 'here', at, icon: { src: hereIcon, size: [20, 20] } }] : [])

/** Where a stop was located; 0 or less means nowhere. */
export const located = ({ lat, lng }: StationRecord): LngLat | undefined =>
  Number(lat) > 0 && Number(lng) > 0 ? toMapPoint(lat, lng) : undefined
