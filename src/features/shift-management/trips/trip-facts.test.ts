import { expect, test } from 'vitest'
import type { DispatchTripRecord } from '@/clients/dispatch/records'
import { tripFacts } from './trip-facts'

const trip = {
  i_Taskid: 0,
  VehicleNoCode: '赣C·01001D',
  Status: '准时',
  AveSpeed: 0,
  AOdometer: '0',
  SysReamrk: null,
} as unknown as DispatchTripRecord

test.each([
  ['planned', { 任务号: '0', 车牌号: '赣C·01001D', 平均速度: '0', '理论里程(KM)': '0', 系统备注: '', 短信状态: '' }, '班次状态'],
  ['ofVehicle', { 任务号: '-', 班次状态: '准时', 平均速度: '-', '理论里程（KM）': '0', 系统备注: '-', 短信状态: '-' }, '车牌号'],
] as const)('a trip on the %s screens', (view, shown, hidden) => {
  const facts = tripFacts(trip, view)
  expect(facts).toHaveLength(29)
  expect(Object.fromEntries(facts)).toMatchObject(shown)
  expect(Object.fromEntries(facts)).not.toHaveProperty(hidden)
})
