import { expect, test } from 'vitest'
import type { DriverClockRecord } from '@/clients/dispatch/records'
import { durationText, lateMinutes, monthFigures } from './clock-figures'

const records = [
  { date: '2024-02-03', i_kq_state: '2' },
  { date: '2024-02-01', i_kq_state: 1, late_min: 7.5 },
  { date: '2024-02-02', i_kq_state: 0 },
  { date: '2024-02-20', i_kq_state: 1, late_min: 3 },
] as DriverClockRecord[]

test('a day without a record is a day of rest once it has gone by; records of days to come only count as attended', () => {
  const { attended, rest, late, notClocked } = monthFigures(records, '2024-02', '2024-02-06')
  expect([attended.length, rest, late.map(({ date }) => date), notClocked.length]).toEqual([
    4,
    ['2024-02-04', '2024-02-05'],
    ['2024-02-01'],
    1,
  ])
})

test.each([
  [59, '59分钟'],
  [59.6, '0小时59分钟'],
  [60, '1小时'],
  ['125', '2小时5分钟'],
  [119.6, '1小时59分钟'],
  [null, '0分钟'],
])('%s minutes read %s', (minutes, text) => expect(durationText(minutes)).toBe(text))

test('each lateness is rounded, or cut, before it is added', () =>
  expect([lateMinutes(records), lateMinutes(records, Math.trunc)]).toEqual([11, 10]))
