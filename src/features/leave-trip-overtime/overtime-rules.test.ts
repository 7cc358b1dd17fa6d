import { expect, test } from 'vitest'
import { offeredKinds, refuseTimes } from './overtime-rules'

test.each([
  ['2024-05-01 18:00', '2024-05-01 18:00', 3, '开始时间必须小于结束时间'],
  ['2024-05-03 18:00', '2024-05-01 20:00', undefined, '开始时间必须小于结束时间'],
  ['2024-05-01 23:00', '2024-05-02 01:00', undefined, '请先选择加班类型'],
  ['2024-05-01 23:00', '2024-05-02 01:00', 3, '开始时间和结束时间只能选择同一天'],
  ['2024-05-01 18:00', '2024-05-01 20:30', 3, undefined],
])('overtime from %s to %s of kind %s: %s', (start, end, kind, words) => expect(refuseTimes(start, end, kind)?.words).toBe(words))

test('a rule offers the kinds it allows, in its own order and under the form’s own codes', () => {
  const types = [2, 1, 3].map((type) => ({ type, is_allow: type === 3 ? 2 : 1, fees: [] }))
  expect(offeredKinds({ max_fee: 0, types })).toEqual([
    { id: 2, name: '休息日加班' },
    { id: 3, name: '工作日加班' },
  ])
  expect(offeredKinds(null)).toEqual([])
})
