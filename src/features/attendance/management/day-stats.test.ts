import { expect, test } from 'vitest'
import type { DriverClockRecord } from '@/clients/dispatch/records'
import { dayStats, departmentCounts } from './day-stats'

const records = [0, '0', 1, 2, 5].map((i_kq_state, at) => ({
  i_kq_state,
  group_id: at < 3 ? 7 : '8',
  group_name: at < 3 ? '一队' : '二队',
})) as DriverClockRecord[]

test('whoever is neither on time nor late hasn’t clocked', () => {
  const { total, items } = dayStats(records)
  expect([total, ...items.map(({ value }) => value)]).toEqual([5, 2, 1, 2, 0])
  expect(items[3].list).toHaveLength(5)
})

test.each([
  [
    ['0', '1'],
    ['3/3', '0/2'],
  ],
  [['0'], ['2/3', '0/2']],
])('departments count the states %s as attended', (attended, expected) => {
  expect(departmentCounts(records, attended).map((one) => `${one.attended}/${one.total}`)).toEqual(expected)
})
