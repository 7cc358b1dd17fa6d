import type { Id } from '@/clients/dispatch/records'

/** A vehicle on its way to a station: stations and metres still to go, kilometres an hour. */
export interface Approaching {
  cnt: Id
  dist: Id
  sp: Id
}

const NEAR = 500
const USUAL_SPEED = 20

/** When it will be there, at the speed that vehicles have in this town; "--" when nobody knows how far off it is. */
export function arrivalText(dist: Id | null, kmh: number | undefined): string {
  if (dist == null || Number.isNaN(Number(dist))) return '--'
  if (Number(dist) < NEAR) return '即将到站'
  return `约${Math.ceil(Number(dist) / ((1000 * (kmh || USUAL_SPEED)) / 60))}分钟`
}
