import type { LngLat, MapPoint, PathLook, Ring } from '@/clients/map'
import stopIcon from '@/look/drawings/stop.svg'
import firstStopIcon from '@/look/drawings/stop-first.svg'
import lastStopIcon from '@/look/drawings/stop-last.svg'

const ring = (radius: number, line: string): Ring => ({ radius, fill: '#f8f8f9', line, width: 3 })

/** A line's way: green, with arrows. */
export const LINE_LOOK: PathLook = {
  z: 100,
  width: 5,
  color: '#00be4c',
  border: { width: 1, color: '#207e46' },
  arrows: true,
  point: { radius: 5, fill: '#fffeef', line: '#00be4c', width: 3 },
  start: ring(8, '#39f'),
  end: ring(6, '#ed0402'),
}
/** The same with a green start. */
export const GREEN_START_LOOK: PathLook = { ...LINE_LOOK, start: ring(5, '#1bb82b') }

/** Whether something stands there: 0, 0 is where nobody was ever located. */
export const isPlace = ([lng, lat]: LngLat): boolean => Boolean(lng && lat)

export interface MapStop {
  at: LngLat
  /** Shows beside the stop. */
  name?: string
}

export interface StopLook {
  /** Pixels of a stop on the way; the first and the last one are larger. */
  size?: number
  /** The key of the first stop, the others count on. */
  from?: number
}

/** The stops of one line in their order. Those that were never located aren't drawn. */
export function stopPoints(stops: readonly MapStop[], { size = 15, from = 0 }: StopLook = {}): MapPoint[] {
  const points: MapPoint[] = []
  for (const [i, { at, name }] of stops.entries()) {
    if (!isPlace(at)) continue
    const end = i === 0 ? firstStopIcon : i === stops.length - 1 ? lastStopIcon : undefined
    points.push({
      key: String(from + i),
      at,
      icon: { src: end ?? stopIcon, size: end ? [25, 25] : [size, size] },
      label: name ? { lines: [name], small: true } : undefined,
    })
  }
  return points
}

/** What a tap on a stop tells. Surveyors compare it with what they measured, so the position is the stored one. */
export const stopInfo = (title: string, lng: number | string, lat: number | string, azimuth: number | string): string[] => [
  title,
  `经纬度：${[lng, lat].map((degrees) => (Number(degrees) || 0).toFixed(6)).join(', ')}`,
  `方位角：${azimuth ?? ''}`,
]
