import { bench, describe } from 'vitest'
import type { DispatchTripRecord } from '@/clients/dispatch/records'
import { groupTrips, type ShiftGroupMode } from './trip-groups'

/** A company's day on 60 lines. */
const trips = Array.from(
  { length: 10_000 },
  (_, i) => ({ AId: i, LineId: i % 60, Linename: `${i % 60}路`, UpdownType: (i % 2) + 1, i_Taskid: (i * 7) % 23 }) as DispatchTripRecord,
)
const lines = Array.from({ length: 60 }, (_, id) => ({ id, name: `${id}路` }))

describe('10000 trips in their groups', () => {
  for (const mode of [1, 2, 3, 4] as ShiftGroupMode[]) bench(`mode ${mode}`, () => void groupTrips(trips, mode, { lines }))
  bench('a plain pass over the trips', () => {
    const ids = []
    for (const { LineId, UpdownType, i_Taskid } of trips) ids.push(`${LineId} ${UpdownType} ${i_Taskid}`)
  })
})
