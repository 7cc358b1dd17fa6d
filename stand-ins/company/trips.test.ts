/*
 * Checks the planning, handing over and adding of trips around a fixed local noon. The tests share
 * the stored trips of that day and change them in place, so the order matters: the trip added last
 * may overlap planned ones, which the first test rules out.
 */
import { expect, test } from 'vitest'
import { addTrip, dayStart, hasLeft, replaceVehicle, tripById, tripNow, tripRecord, tripsBetween, whereIs } from './trips.ts'
import { type Vehicle, vehicleAt, vehicles } from './vehicles.ts'

const NOON = new Date(2024, 2, 5, 12).getTime()
const [first, second] = vehicles as [Vehicle, Vehicle]

test('a day has the same trips whenever it is asked for, each vehicle one after the other', () => {
  // One second short of a full day, because tripsBetween includes both ends and would take in a
  // departure at the next midnight.
  const day = tripsBetween(dayStart(NOON), dayStart(NOON) + 86_399_000)
  expect(tripsBetween(dayStart(NOON), dayStart(NOON) + 86_399_000)).toEqual(day)
  expect(new Set(day.map(({ id }) => id)).size).toBe(day.length)
  const own = day.filter(({ vehicleId }) => vehicleId === first.id)
  expect(own.every(({ departs }, i) => !i || departs > (own[i - 1]?.arrives ?? 0))).toBe(true)
})

test('a vehicle stands where its trip has led it; who takes the trip over stands there from then on', () => {
  const { trip, ...place } = whereIs(first, NOON)
  expect(place).toMatchObject(vehicleAt(first, NOON))
  if (!trip) throw new Error('no trip at noon')
  replaceVehicle([trip], second.id, second.driverId)
  expect(tripNow(second.id, NOON)).toBe(trip)
  // The trip keeps the first vehicle's `pace`, so the second one now moves by that clock and not
  // by its own.
  expect(whereIs(second, NOON)).toMatchObject({ at: place.at, direction: place.direction })
  expect(tripRecord(trip, NOON).VehicleNoCode).toBe(second.plate)
})

test('a trip added by hand is found like any other', () => {
  const { lineId, id: vehicleId, driverId } = first
  const trip = addTrip({ lineId, vehicleId, driverId, task: 3, departs: NOON + 60_000, arrives: NOON + 1_800_000 })
  expect(tripById(trip.id)).toBe(trip)
  expect(tripsBetween(NOON, NOON + 120_000, (one) => one.vehicleId === vehicleId)).toContain(trip)
  expect(hasLeft(trip, NOON)).toBe(false)
})
