import { expect, test } from 'vitest'
import type { DispatchTripRecord } from '@/clients/dispatch/records'
import { trips } from '../../../../stand-ins/dispatch/trips'
import { emptyTrip, formOf, isComplete, tripWriteParams } from './trip-form'

test('a stored trip is written back as it was, but for its stations, whose ids nobody knows', () => {
  const ask = (name: string, data: object) => trips[name]?.({ data, head: {} } as never) as { items: DispatchTripRecord[] }
  const { items } = ask('get_dispatch_info', { line_list: (20 << 24) + 1, begin_time: '2024-6-7', end_time: '' })
  const trip = items.find(({ ATimeSD, ATimeST, ATimeAD, ATimeAT }) => ATimeST && ATimeST !== ATimeSD && ATimeAT && ATimeAT !== ATimeAD)
  const form = { ...emptyTrip(), ...formOf(trip as DispatchTripRecord) }
  expect(isComplete(form)).toBe(false)
  ask('modify_dispatch_info', { id: trip?.AId, ...tripWriteParams(form) })
  const [written] = ask('get_dispatch_info', { dispatch_list: trip?.AId, begin_time: '2024-6-7', end_time: '' }).items
  expect(written).toEqual({ ...trip, TrueOdometer: expect.anything() })
})
