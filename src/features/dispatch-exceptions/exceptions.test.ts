import { expect, test } from 'vitest'
import { lackTypeId, trackSpan } from './handling'
import { tripsIn } from './trip-views'

test('of two remark types with one name the later one holds', () => {
  const types = [
    { Id: 1, common_name: '停班' },
    { Id: 2, common_name: '故障' },
    { Id: 3, common_name: '停班' },
  ]
  expect([lackTypeId(types, '停班', 0), lackTypeId(types, '纠纷', 0), lackTypeId([], '故障', '')]).toEqual([3, 0, ''])
})

test('a trip under way is neither done nor still to come', () => {
  const trips = [{ ATimeST: '08:00', ATimeAT: '08:40' }, { ATimeST: '08:30', ATimeAT: '' }, { ATimeST: '' }, {}]
  expect(tripsIn('已完成班次', trips)).toEqual([trips[0]])
  expect(tripsIn('未执行班次', trips)).toEqual([trips[2], trips[3]])
  expect(tripsIn('全部班次', trips)).toEqual(trips)
})

test.each([
  ['2024-06-07 00:02:00', '2024-06-06 23:57:00', '2024-06-07 00:02:00'],
  ['', '2024-06-07 09:55:00', '2024-06-07 10:00:00'],
])('the track of a device that came back at "%s" begins at %s', (recovery_time, startTime, endTime) => {
  expect(trackSpan({ recovery_time, anomaly_gen_time: '2024-06-07 10:00:00' })).toEqual({ startTime, endTime })
})
