/*
 * Hands one vehicle a trip of another, then checks its three-hour track against single position
 * lookups and against the distance possible between two signs.
 */
import { expect, test } from 'vitest'
import { trackOf } from './tracks.ts'
import { replaceVehicle, tripsBetween, whereIs } from './trips.ts'
import { type Vehicle, vehicles } from './vehicles.ts'

const NOON = new Date(2024, 2, 5, 12).getTime()
const HOUR = 3_600_000
const [first, second] = vehicles as [Vehicle, Vehicle]

test('a track is where the vehicle was and counts every kilometre once, also when it took over a trip', () => {
  const [taken] = tripsBetween(NOON, NOON + HOUR, ({ vehicleId }) => vehicleId === second.id)
  // Changes the stored trip itself, so it must come before trackOf, which finds the trip by its
  // vehicle.
  if (taken) replaceVehicle([taken], first.id, first.driverId)
  const track = trackOf(first, NOON, NOON + 3 * HOUR)
  for (const sign of track.filter((_, i) => i % 20 === 0)) expect(sign).toMatchObject(whereIs(first, sign.time))
  // The first sign has none before it and falls back on its own reading, which gives 0.
  const driven = track.map(({ odometer }, i) => odometer - (track[i - 1]?.odometer ?? odometer))
  expect(Math.min(...driven)).toBeGreaterThanOrEqual(0)
  // Eight seconds at 50 km/h are 111 metres.
  expect(Math.max(...driven)).toBeLessThan(0.12)
})
