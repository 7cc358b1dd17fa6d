import type { LngLat } from '@/clients/map'

/** A place on a track: so much of the way from one point to the next. */
export interface Spot {
  index: number
  part: number
}

/** What the slider means at `percent`. Behind the last point there is nothing, so there it stops. */
export function spotAt(percent: number, count: number): Spot {
  const place = (percent / 100) * count
  const index = Math.min(Math.floor(place), count - 1)
  return { index, part: index === count - 1 ? 0 : place - index }
}

/** Tenths suffice for a slider, and it isn't drawn anew for less. */
export const percentAt = ({ index, part }: Spot, count: number): number => Math.floor(((index + part) / count) * 1000) / 10

/** The spot so many metres further on, at most the last point. */
export function onward(spot: Spot, metres: number, points: readonly LngLat[], between: (a: LngLat, b: LngLat) => number): Spot {
  let { index, part } = spot
  let left = metres
  for (let next = points[index + 1]; next; next = points[index + 1]) {
    const leg = between(points[index] as LngLat, next)
    const ahead = leg * (1 - part)
    if (left < ahead) return { index, part: part + left / leg }
    left -= ahead
    index++
    part = 0
  }
  return { index, part: 0 }
}
