import { expect, test } from 'vitest'
import { type FilterRecord, filterVehicles, NO_FILTER, sortVehicles } from './arrange'
import type { LiveVehicle } from './vehicle-state'

const car = (self_code: string, rest: Partial<LiveVehicle>) => ({ self_code, ...rest }) as LiveVehicle
const names = (list: readonly LiveVehicle[]) => list.map(({ self_code }) => self_code).join(' ')

const fleet = [
  car('a', { carOnLine: '在线', VehicleSituation: '运营', videoState: '已安装', videoOntimeSituation: '监控在线', drivingState: '行驶中' }),
  car('b', { carOnLine: '离线', VehicleSituation: '停运', videoState: '已安装', videoOntimeSituation: '监控离线', drivingState: '停车中' }),
  car('c', { carOnLine: '离线', carOutLineTime: '离线1天内', VehicleSituation: ' ', videoState: '未安装', drivingState: '停车中' }),
  car('d', {}),
]

test.each<[Partial<FilterRecord>, string]>([
  [{}, 'a b c d'],
  [{ local: '全部', options: '全部', functionStatue: '全部' }, 'a b c d'],
  [{ local: '在线' }, 'a'],
  [{ local: '离线' }, 'b c'],
  [{ local: '离线1天内' }, 'c'],
  [{ options: '运营' }, 'a'],
  [{ options: '非运营' }, 'b c d'],
  [{ options: '停运' }, 'b'],
  [{ monitoring: '已安装' }, 'a b'],
  [{ monitoring: '监控离线' }, 'b'],
  [{ functionStatue: '停车中' }, 'b c'],
  [{ local: '离线', options: '非运营', monitoring: '已安装', functionStatue: '停车中' }, 'b'],
  [{ local: '在线', functionStatue: '停车中' }, ''],
])('%o leaves %s', (filter, left) => expect(names(filterVehicles(fleet, { ...NO_FILTER, ...filter }))).toBe(left))

const byPlate = (plates: string) => plates.split(' ').map((plate) => car(plate, { vehicle_code: plate }))
const noPlate = car('none', { vehicle_code: null as unknown as string })
const byTime = [
  car('old', { gps_time: '2024-03-09 10:00:00' }),
  car('none', { gps_time: '' }),
  car('new', { gps_time: '2024-03-10 09:00:00' }),
]
const bySpeed = [car('30', { speed: '30' }), car('5', { speed: '5' }), car('none', { speed: '' })]
const byLine = [car('18', { line_id: 18 }), car('2', { line_id: 2 })]

test.each<[string, LiveVehicle[], up: string, down: string]>([
  ['自编号', byPlate('B A'), 'B A', 'B A'],
  // From the last first letter to the first, what follows from the first to the last, sign by sign.
  ['车牌号', [noPlate, ...byPlate('A900 A100 B100 A2 A10')], 'B100 A100 A10 A2 A900 none', 'A900 A2 A100 A10 B100 none'],
  ['最新定位时间', byTime, 'new old none', 'old new none'],
  ['速度', bySpeed, 'none 5 30', '30 5 none'],
  ['线路', byLine, '2 18', '18 2'],
])('by %s', (properties, list, up, down) => {
  expect(names(sortVehicles(list, { sorts: '正序排序', properties }))).toBe(up)
  expect(names(sortVehicles(list, { sorts: '倒序排序', properties }))).toBe(down)
})
