import { expect, test } from 'vitest'
import type { TrackPoint, TrackReply } from '@/clients/dispatch/track'
import { prepareTrack } from './track'
import { onward, percentAt, spotAt } from './way'
import { queryOfAddress } from './web-address'

test('points without a readable position are left out, and the others keep their rows', () => {
  const rows = [
    { Lat: 0, Lng: 0 },
    { Lat: 28, Lng: 115, Speed: 7 },
    { Lat: '0', Lng: '0' },
    { Lat: null, Lng: undefined },
    { Lat: 'x', Lng: 115 },
    { Lat: 0, Lng: 115, Speed: 8 },
  ] as TrackPoint[]
  const track = prepareTrack({ tricks_data: rows } as TrackReply, { id: 1, name: '', beginTime: '', endTime: '' })
  expect(track.rows.map(({ Speed }) => Speed)).toEqual([7, 8])
  expect(track.points).toHaveLength(2)
  expect(prepareTrack({} as TrackReply, track.query).points).toEqual([])
})

test.each([
  [0, 201, { index: 0, part: 0 }],
  [50, 201, { index: 100, part: 0.5 }],
  [99.9, 201, { index: 200, part: 0 }],
  [100, 201, { index: 200, part: 0 }],
  [50, 1, { index: 0, part: 0 }],
])('the slider at %d of %d points', (percent, count, spot) => {
  expect(spotAt(percent, count)).toEqual(spot)
})

test('a ride passes points that lie on each other and ends at the last one, just short of 100', () => {
  const points = [0, 10, 10, 10, 30].map((lng) => [lng, 0] as const)
  const ride = (metres: number, from = { index: 0, part: 0 }) => onward(from, metres, points, ([a], [b]) => b - a)
  expect(ride(5)).toEqual({ index: 0, part: 0.5 })
  expect(ride(10, ride(5))).toEqual({ index: 3, part: 0.25 })
  expect(ride(1000)).toEqual({ index: 4, part: 0 })
  expect(percentAt(ride(1000), 5000)).toBe(0)
  expect(percentAt({ index: 4999, part: 0 }, 5000)).toBe(99.9)
})

const coded = btoa('2024-06-07 08:00:00,2024-06-07 09:00:00')
test.each([
  [{}, '2024-06-07 00:00:00', '2024-06-07 23:59:59'],
  [{ bdt: '2024-06-01 01:00:00', edt: '2024-06-01 02:00:00' }, '2024-06-01 01:00:00', '2024-06-01 02:00:00'],
  [{ bdt: '2024-06-01 01:00:00', dt: coded }, '2024-06-07 08:00:00', '2024-06-07 09:00:00'],
  [{ dt: coded, edt: '2024-06-07 08:30:00' }, '2024-06-07 08:00:00', '2024-06-07 08:30:00'],
  [{ dt: '%' }, undefined, undefined],
  [{ dt: btoa('2024-06-07 08:00:00'), edt: '2024-06-07 08:30:00' }, undefined, undefined],
])('the period of an address with %o', (query, beginTime, endTime) => {
  const { period } = queryOfAddress(query, new Date(2024, 5, 7, 12))
  expect([period?.beginTime, period?.endTime]).toEqual([beginTime, endTime])
})
