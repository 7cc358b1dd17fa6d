import { expect, test } from 'vitest'
import type { StationRecord } from '@/clients/dispatch/records'
import { DEFAULT_OPTIONS } from './capture-options'
import { pointInfo, stationPoints } from './station-points'
import { firstLine, fullName, orderChoices, radiusFault } from './stations'

const line = (n: number) => ({ id: (20 << 24) + n, name: `${n}路` })

test('the first line stands under the first company that has one', () => {
  const empty = { id: 1, children: [{ id: 2, children: [] }] }
  expect(firstLine({ id: 0, children: [empty, { id: 3, children: [line(7), line(8)] }, line(9)] })?.name).toBe('7路')
  expect(firstLine({ id: 0, children: [empty] })).toBeUndefined()
})

const stop = (n: number, more: Partial<StationRecord> = {}): StationRecord => ({
  ...{ station_id: n, line_id: 1, station_name: `${n}站上行`, simple_name: `${n}站`, i_seq: 10 + n, i_type: 1, azimuth: 90, radius: 50 },
  ...{ lat: 28 + n / 100, lng: 115, an_state: '已采集' },
  ...{ enter_lat: 28 + n / 100, enter_lng: 114.999, enter_an_state: '未采集' },
  ...{ out_lat: 0, out_lng: 0, out_an_state: '未采集' },
  ...more,
})
const three = { ...DEFAULT_OPTIONS, collect_type: '2' }
const list = [stop(1), stop(2, { an_state: '未采集', enter_an_state: '已采集' }), stop(3), stop(4)]

test.each([
  ['captured stops only', { options: DEFAULT_OPTIONS }, { 0: undefined, 2: undefined, 3: undefined }],
  ['the points beside a stop too', { options: three }, { 0: undefined, '1.1': undefined, 2: undefined, 3: undefined }],
  ['the ends by name', { options: DEFAULT_OPTIONS, ends: true }, { 0: '1站上行', 2: undefined, 3: '4站上行' }],
  ['the chosen stop by name', { options: DEFAULT_OPTIONS, chosen: '3' }, { 0: undefined, 2: '3站上行', 3: undefined }],
  [
    'all with their places',
    { options: { ...DEFAULT_OPTIONS, showStationName: true }, ends: true, chosen: 3 },
    { 0: '1.1站', 2: '3.3站', 3: '4.4站' },
  ],
])('a map shows %s', (_, look, names) => {
  expect(Object.fromEntries(stationPoints(list, look).map(({ key, label }) => [key, label?.lines[0]]))).toEqual(names)
})

test('a tapped point tells what was measured there', () => {
  expect(pointInfo(list, '1.1')).toEqual(['12. 2站上行 <进站>', '经纬度：114.999000, 28.020000', '方位角：90'])
  expect(pointInfo(list, '0')[0]).toBe('11. 1站上行')
  const unknown = { i_seq: null, station_name: null, lng: null, azimuth: null } as never
  expect(pointInfo([stop(1, unknown)], '0')).toEqual(['. ', '经纬度：0.000000, 28.010000', '方位角：'])
})

test('a new stop is placed behind another', () => {
  const places = ({ name, id }: { name: string; id: unknown }) => `${name} ${id}`
  expect(orderChoices(list).map(places)).toEqual(['最前 0', '最后 6', '1站上行 2', '2站上行 3', '3站上行 4', '4站上行 5'])
  expect(orderChoices([]).map(places)).toEqual(['最前 0', '最后 2'])
})

test.each([
  ['新桥', '', '新桥'],
  ['新桥', '旧桥[东]', '新桥[东]'],
  ['', '旧桥【北】', '【北】'],
])('the short name %s makes “%s” into “%s”', (short, before, after) => expect(fullName(short, before)).toBe(after))

test.each([
  [1000, ''],
  ['-5', ''],
  ['', '半径不能为空！'],
  ['1000.5', '半径不能大于1000！'],
  ['五十', '半径不能大于1000！'],
])('a radius of “%s”: %s', (radius, fault) => expect(radiusFault(radius)).toBe(fault))
