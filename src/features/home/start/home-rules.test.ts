import { expect, test, vi } from 'vitest'
import { punchState } from '@/widgets/punch-states'
import { badge, driverClock, greeting, punchRule, restReason } from './clock-cards'
import { mileageChart, operatingTimeChart, vehicleChart } from './driver-charts'

test.each([
  [6, '注意休息哦！'],
  [7, '早上好！'],
  [11, '早上好！'],
  [12, '注意休息哦！'],
  [17, '下午好！'],
  [18, '注意休息哦！'],
  [19, '晚上好！'],
  [23, '晚上好！'],
])('at %i the greeting is %s', (hour, phrase) => expect(greeting('王建国', new Date(2024, 5, 7, hour, 59))).toBe(`王建国 ${phrase}`))

test('a driver clock keeps what came before the first missing time', () => {
  const record = { dispatch_kq_date: '2024-06-07 05:40:00', kq_date: '2024-06-07 05:32:10', kq_state: '正常' }
  expect(driverClock(record)).toMatchObject({ due: '05:40', clocked: '05:32', state: '正常' })
  expect(driverClock({ ...record, kq_date: '' })).toEqual({ due: '05:40' })
  expect(driverClock(undefined)).toEqual({})
})

test('punches say what, when and how', () => {
  expect(punchRule({ type: 1, ls_time: '08:30' })).toBe('上班\u00A0 08:30')
  expect(punchRule({ type: 0, ls_time: '08:30' })).toBe('')
  expect([punchState(11)?.label, punchState('2')?.label, punchState(4)]).toEqual(['旷工·迟到', '迟到', undefined])
  expect(restReason([{ xx_kqz: '2' } as never])).toBe('不在考勤组，无需打卡')
})

test.each([
  [0, undefined],
  ['0', undefined],
  ['', undefined],
  [undefined, undefined],
  [5, '5'],
])('a count of %j shows %j', (count, text) => expect(badge(count)).toBe(text))

test('kinds are drawn with their share, those without a case not at all', () => {
  const items = [
    { name: 'A', value: 3 },
    { name: 'B', value: '1' },
    { name: 'C', value: 0 },
  ]
  const { option, figure } = vehicleChart({ items, index_data: 0 })
  expect(option).toMatchObject({
    series: [
      {
        data: [
          { name: 'A75.00%', value: 3 },
          { name: 'B25.00%', value: 1 },
        ],
      },
    ],
  })
  expect(figure).toBeUndefined()
  expect(vehicleChart({ items: items.slice(2), index_data: 0 }).option).toBeUndefined()
})

test('daily statistics sum up below, and an average of nothing is left out only for hours', () => {
  vi.stubGlobal('innerWidth', 375)
  const items = [
    { date: '06-01', odometer: 12.5, time: 1 },
    { date: '06-02', odometer: '7.25', time: 2 },
  ]
  expect(mileageChart({ items, avg_odometer: 0 })).toMatchObject({ figure: ['日平均里程(KM)', 0], sums: [['总里程(KM)', '19.75']] })
  expect(operatingTimeChart({ items, avg_time: 0 })).toMatchObject({ figure: undefined, sums: [['总运行时长(H)', '3.00']] })
  expect(mileageChart({ avg_odometer: 3 })).toBeUndefined()
})
