import { expect, test } from 'vitest'
import type { DispatchTripRecord } from '@/clients/dispatch/records'
import { defaultStatuses, filterTrips, type StatusFilterEntry, statusKey, toggleStatus } from './trip-status'

const one = { entries: '全部 未完成 早发 晚发 已发 已完成', oneOnly: true } as const
const many = { entries: '全部 准时 早发 晚发 其他 异常班次' }
const chosen = (list: readonly StatusFilterEntry[]) =>
  list
    .filter(({ showIcon }) => showIcon)
    .map(({ name }) => name)
    .join(' ')

test.each([
  [one, [2], '全部 早发', 2],
  [one, [2, 3], '全部 晚发', 3],
  [one, [3, 3], '全部 晚发', 3],
  [one, [2, 0], '', 0],
  [one, [0, 5], '已完成', 13],
  [many, [2], '早发', 2],
  [many, [2, 3], '早发 晚发', 3],
  [many, [2, 3, 2], '晚发', 3],
  [many, [3, 0], '全部', 0],
  [many, [0], '', 0],
  [many, [2, 5], '早发 异常班次', 2],
])('%o after taps on %o', (rules, taps, left, key) => {
  const list = taps.reduce((before, tapped) => toggleStatus(before, tapped, rules), defaultStatuses(rules))
  expect([chosen(list), statusKey(list)]).toEqual([left, key])
})

test.each([
  ['全部', '1 2 3 4 5', '1 2 3 4 5'],
  ['早发', '2 3', '2'],
  ['晚发 准时', '3 1', '1'],
  ['其他', '4', '4'],
])('%s leaves these trips', (names, containing, equal) => {
  const statuses = ['准时', '早发', '早发晚发', null, 12]
  const trips = statuses.map((Status, i) => ({ AId: i + 1, Status })) as unknown as DispatchTripRecord[]
  const list = ['全部', '晚发', '早发', '准时', '其他'].map((name) => ({ name, showIcon: names.split(' ').includes(name) }))
  const left = (fits: Parameters<typeof filterTrips>[2]) =>
    filterTrips(trips, list, fits)
      .map(({ AId }) => AId)
      .join(' ')
  expect(left((status, name) => status.includes(name))).toBe(containing)
  expect(left((status, name) => status === name)).toBe(equal)
})
