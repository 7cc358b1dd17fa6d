/*
 * Samples vehicle positions at fixed moments to check that they are repeatable, move smoothly and
 * cover both directions of a line.
 */
import { expect, test } from 'vitest'
import { metresBetween } from './lines.ts'
import { type Vehicle, vehicleAt, vehicles } from './vehicles.ts'

/**
 * Given in UTC, so it is the same instant in whatever time zone the tests run.
 */
const NOON = Date.UTC(2024, 2, 5, 4)

test('a fixed clock gives fixed places, and nobody jumps from one second to the next', () => {
  for (const vehicle of vehicles.slice(0, 7)) {
    let last = vehicleAt(vehicle, NOON)
    expect(vehicleAt(vehicle, NOON)).toEqual(last)
    let longest = 0
    for (let second = 1; second < 7200; second++) {
      const now = vehicleAt(vehicle, NOON + second * 1000)
      longest = Math.max(longest, metresBetween(last, now))
      last = now
    }
    // Top speed is twice the average 7 metres a second, so one second brings at most about 14.
    expect(longest).toBeLessThan(15)
  }
})

test('a vehicle serves both directions, from the first station to the last', () => {
  const [vehicle] = vehicles as [Vehicle]
  const seen = new Set<string>()
  for (let minute = 0; minute < 240; minute++) {
    const { direction, station } = vehicleAt(vehicle, NOON + minute * 60_000)
    seen.add(`${direction}.${station}`)
  }
  // Keeps the ends that were never seen, so a failure names them.
  expect(['1.1', '1.15', '2.1', '2.15'].filter((end) => !seen.has(end))).toEqual([])
})
