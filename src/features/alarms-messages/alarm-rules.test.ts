import { expect, test } from 'vitest'
import type { AlarmRecord } from '@/clients/dispatch/vehicle-line'
import { filterQuery, getGrandcode, lastHour, noFilter, offeredTypes, trackQuery } from './alarm-rules'

const alarm = (Postime: string) => ({ ID: 7, grandcode: '赣C·01001D', Postime }) as AlarmRecord

test('the way around an alarm crosses midnight and the month’s end', () => {
  expect(trackQuery(alarm('2023-05-01 00:00:30'))).toMatchObject({ startTime: '2023-04-30 23:59:30', endTime: '2023-05-01 00:01:30' })
  expect(trackQuery(alarm(''))).toEqual({ id: 7, name: '赣C·01001D' })
})

test('the last hour begins the day before just after midnight', () => {
  expect(lastHour(new Date(2024, 2, 1, 0, 20))).toEqual(['2024-02-29 23:20:00', '2024-03-01 00:20:00'])
})

test.each([
  ['A-B-C-D', 'C-D'],
  ['A-B', 'A-B'],
  ['A', 'A'],
  [null, ''],
])('%s belongs to %s', (group, shown) => {
  expect(getGrandcode(group)).toBe(shown)
})

const types = [
  { AlarmId: 11, AlarmName: '超速', Alarmtype: '1', AlarmShow: 1 },
  { AlarmId: 'x', AlarmName: '超速', Alarmtype: 2, AlarmShow: '1' },
  { AlarmId: 13, AlarmName: '设备', Alarmtype: 2, AlarmShow: 0 },
]
test('a name stands for the first type and the first handler that have it', () => {
  expect(offeredTypes(types, 2)).toEqual(['超速'])
  expect(filterQuery({ type: '超速', solved: 1, handler: '罗勇' }, types, { 12: '罗勇', 3: '罗勇' })).toEqual({
    alarmId: '11',
    solved: 1,
    handleId: '3',
  })
  expect(filterQuery(noFilter(), types, {})).toEqual({ solved: '' })
})
