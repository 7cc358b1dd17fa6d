import { expect, test } from 'vitest'
import { kilometresOf, trackOf } from './tracks.ts'
import { replaceVehicle, tripsBetween, whereIs } from './trips.ts'
import { type Vehicle, vehicles } from './vehicles.ts'

const NOON = new Date(2024, 2, 5, 12).getTime()
const HOURS = 3_600_000
const [first, second] = vehicles as [Vehicle, Vehicle]

test('a track is where the vehicle was, and as long as its kilometres, also after it took over a trip', () => {
  const between = tripsBetween(NOON, NOON + HOURS, ({ vehicleId }) => vehicleId === second.id)
  replaceVehicle(between.slice(0, 1), first.id, first.driverId)
  const track = trackOf(first, NOON, NOON + 3 * HOURS)
  for (const sign of track.filter((_, i) => i % 20 === 0)) expect(sign).toMatchObject(whereIs(first, sign.time))
  const [start, end] = [track[0]?.odometer ?? 0, track[track.length - 1]?.odometer ?? 0]
  expect(end - start).toBeGreaterThan(30)
  expect(Math.abs(kilometresOf(first, NOON, NOON + 3 * HOURS) - (end - start))).toBeLessThan(0.2)
})
