import type { LngLat, MapPoint, PathLook } from '@/clients/map'
import busIcon from '@/look/drawings/bus-above.svg'
import endIcon from '@/look/drawings/track-end.svg'
import startIcon from '@/look/drawings/track-start.svg'
import { LINE_LOOK } from '@/widgets/map'

const bus = { src: busIcon, size: [16, 32] } as const

/** By the setting: the whole track at once, or a line that grows behind the vehicle. */
const TRACK_LOOKS: Record<string, PathLook> = {
  1: {
    z: 330,
    width: 3,
    color: 'rgba(8, 126, 196, 1)',
    border: { width: 1, color: '#ffffff' },
    arrows: true,
    allPointsBelow: 100,
    traveller: bus,
  },
  2: { z: 330, width: 0, allPointsBelow: 100, traveller: { ...bus, trail: true } },
}
export const trackLook = (display: string): PathLook => TRACK_LOOKS[display] ?? (TRACK_LOOKS[1] as PathLook)

const ring = (radius: number, line: string) => ({ radius, fill: '#f8f8f9', line, width: 3 })
/** Below the track, which would else be hidden wherever the vehicle kept to its line. */
export const WAY_LOOK: PathLook = {
  ...LINE_LOOK,
  width: 4,
  point: { radius: 4, fill: '#fffeef', line: '#00be4c', width: 3 },
  start: ring(6, '#39f'),
  end: ring(4, '#ed0402'),
}

/** Pins whose tips stand on the first and the last point. */
export function endPoints(points: readonly LngLat[]): MapPoint[] {
  const [first, last] = [points[0], points[points.length - 1]]
  if (!first || !last) return []
  const pin = (key: string, at: LngLat, src: string): MapPoint => ({ key, at, icon: { src, size: [30, 30] }, offset: [-15, -30] })
  return [pin('start', first, startIcon), pin('end', last, endIcon)]
}
