/*
 * Checks that the trips read through `tripsBetween` follow the duties: for one vehicle tomorrow,
 * first as planned, then with its duty removed, then with another driver and shift.
 */
import { expect, test } from 'vitest'
import { addDuty, type Duty, dutiesBetween, dutyRecord, removeDuty, runsOfDuty } from './schedule.ts'
import { dayStart, tripsBetween } from './trips.ts'
import { type Vehicle, vehicles } from './vehicles.ts'

const DAY = 86_400_000
const tomorrow = dayStart(Date.now() + DAY)
const own = ({ vehicleId }: { vehicleId: number }) => vehicleId === (vehicles[0] as Vehicle).id
const trips = (wanted = own) => tripsBetween(tomorrow, tomorrow + DAY - 1, wanted)

test('a day’s trips are those of its duties, also after a duty was given to somebody else', () => {
  const [duty] = dutiesBetween(tomorrow, tomorrow, own) as [Duty]
  expect(trips().map(({ id }) => id)).toEqual(runsOfDuty(duty).map(({ id }) => id))

  removeDuty(duty)
  expect(trips()).toEqual([])
  const { driverId } = vehicles[1] as Vehicle
  // Vehicle and task stay the same, so `own` finds the new duty; shift 3 keeps only departures
  // from 12:00 until before 18:00.
  addDuty({ ...duty, driverId, shift: 3 })
  const [changed] = dutiesBetween(tomorrow, tomorrow, own) as [Duty]
  expect(dutyRecord(changed)).toMatchObject({ i_driverId: driverId, taskid: duty.task, day_type_text: '下午' })
  // `every` passes on an empty list, so trips must exist first.
  expect(trips().length).toBeGreaterThan(1)
  expect(trips().every((trip) => trip.driverId === driverId && new Date(trip.departs).getHours() >= 12)).toBe(true)
})
