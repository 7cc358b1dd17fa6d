import { expect, test } from 'vitest'
import type { DispatchTripRecord } from '@/clients/dispatch/records'
import { groupTrips, type ShiftGroupMode, type TripsOf } from './trip-groups'

/** "A5+" is a trip of line A and task 5 that goes up; "-" goes down, "?" elsewhere. */
const trips = (text: string) =>
  text.split(' ').map(
    ([line = '', task, way], at): DispatchTripRecord =>
      ({
        ...{ AId: at + 1, LineId: line, Linename: `${line}路`, i_Taskid: task === 'x' ? null : Number(task) },
        UpdownType: { '+': 1, '-': '2' }[way ?? ''] ?? 0,
      }) as DispatchTripRecord,
  )
/** "A路 5上行:1,4" */
const read = (given: string, mode: ShiftGroupMode, of: TripsOf) =>
  groupTrips(trips(given), mode, of)
    .map(({ Linename, groups }) =>
      [Linename, ...groups.map(({ task, label, trips: own }) => `${task ?? ''}${label}:${own.map(({ AId }) => AId)}`)].join(' '),
    )
    .join(' | ')

const lines = { lines: ['C', 'A'].map((id) => ({ id, name: `${id}线` })) }
const MIXED = 'B7+ A2- B2- B7- A2+ B7+'
const ODD = 'A2+ Ax+ A0? A2-'

test.each<[string, ShiftGroupMode, TripsOf, string]>([
  [MIXED, 1, 'vehicles', 'B路 :1,3,4,6 | A路 :2,5'],
  [MIXED, 2, 'vehicles', 'B路 上行:1,6 下行:3,4 | A路 上行:5 下行:2'],
  ['A2-', 2, 'vehicles', 'A路 上行: 下行:1'],
  [MIXED, 3, 'vehicles', 'B路 7:1,4,6 2:3 | A路 2:2,5'],
  [MIXED, 4, 'vehicles', 'B路 7上行:1,6 2下行:3 7下行:4 | A路 2下行:2 2上行:5'],
  [MIXED, 1, lines, 'C线 : | A线 :2,5'],
  [MIXED, 2, lines, 'C线 上行: 下行: | A线 上行:5 下行:2'],
  [MIXED, 4, lines, 'C线 | A线 2上行:5 2下行:2'],
  [MIXED, 3, 'driver', 'B路 2:3 7:1,4,6 | A路 2:2,5'],
  [MIXED, 4, 'driver', 'B路 2下行:3 7上行:1,6 7下行:4 | A路 2上行:5 2下行:2'],
  ['A2-', 2, 'driver', 'A路 下行:1'],
  // No trip gets lost.
  [ODD, 2, 'vehicles', 'A路 上行:1,2 下行:4 :3'],
  [ODD, 2, 'driver', 'A路 上行:1,2 下行:3,4'],
  [ODD, 3, lines, 'C线 | A线 0:3 2:1,4 :2'],
  [ODD, 4, 'driver', 'A路 0:3 2上行:1 2下行:4 上行:2'],
])('%s by mode %s', (given, mode, of, groups) => expect(read(given, mode, of)).toBe(groups))
