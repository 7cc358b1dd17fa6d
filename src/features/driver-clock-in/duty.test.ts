import { expect, test } from 'vitest'
import type { DriverClockRecord } from '@/clients/dispatch/records'
import { distanceText, isClocked, isSameDuty } from './duty'

test.each([
  [1000, '1000米内'],
  ['1001', '1.00公里内'],
  [2500, '2.50公里内'],
  [undefined, '范围内'],
])('a distance of %s reads %s', (distance, text) => expect(distanceText(distance)).toBe(text))

test.each([
  [{ i_kq_state: '0', card_id: '7' }, true],
  [{ i_kq_state: 1 }, true],
  [{ i_kq_state: 3 }, false],
  [{ card_id: 8 }, false],
  [{ date: '2024-06-11' }, false],
])('a record with %o proves a clock-in: %s', (own, proves) => {
  const duty = { card_id: 7, date: '2024-06-12', i_kq_state: 2 } as DriverClockRecord
  const record = { ...duty, i_kq_state: 0, ...own }
  expect(isClocked(record) && isSameDuty(record, duty)).toBe(proves)
})
