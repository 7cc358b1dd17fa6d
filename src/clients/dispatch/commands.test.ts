import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { LearningCommandClient } from '../learning'
import { addTask, previewPage } from '../preview'
import { describle, isOk } from '../reply'
import type { Edition } from '../runtime-config'
import { AccountCommandClient } from './account'
import { DispatchCommandClient } from './dispatch'
import { DriverCommandClient, namesDriver } from './driver'
import { DriverStatsCommandClient } from './driver-stats'
import { LineMonitorCommandClient } from './line-monitor'
import { LineStatsCommandClient } from './line-stats'
import { ScheduleCommandClient } from './schedule'
import { SmsCommandClient } from './sms'
import { StationCommandClient } from './station'
import { StationEditCommandClient } from './station-edit'
import { TrackCommandClient } from './track'
import { VehicleLineCommandClient } from './vehicle-line'
import { VehicleStatsCommandClient } from './vehicle-stats'

const ADDRESSES = ['serviceURL', 'lineBusURL', 'StationMessageURL', 'WBtestUrl', 'busLine', 'URLNp', 'bus_query', 'busSMSURL']
const LEARNING = ['onlinebaseURL', 'studyURL', 'onlineURL', 'addTaskURL']
const ENVELOPES = ['Server', 'NPSERVER', 'LineServer', 'testServer', 'DriverServer', 'BusSMSServer', 'onlineServer']

let sent: { method: string; url: URL; fields: URLSearchParams }[]
let answer: () => Promise<Response>
const stored = new Map<string, string>()

beforeEach(() => {
  vi.useFakeTimers()
  sent = []
  stored.clear()
  answer = async () => Response.json({ content: { result: '200' } })
  vi.stubGlobal('edition', 'enterprise')
  vi.stubGlobal('localStorage', { getItem: (key: string) => stored.get(key) ?? null })
  for (const name of [...ADDRESSES, ...LEARNING]) vi.stubGlobal(name, `http://service/${name}`)
  for (const name of ENVELOPES) vi.stubGlobal(name, { head: { cmd: '', server_id: name } })
  vi.stubGlobal('fetch', (address: string, { method = 'GET', body, signal }: RequestInit) => {
    const url = new URL(address)
    sent.push({ method, url, fields: (body as URLSearchParams) ?? url.searchParams })
    return Promise.race([answer(), new Promise((_, reject) => signal?.addEventListener('abort', reject))])
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const envelope = (at = 0) => JSON.parse(sent[at]?.fields.get('req') ?? '{}')

/** How a call travels, how long it waits for an answer, and what a failure does to its caller. */
async function roadOf(call: () => Promise<unknown>): Promise<string> {
  let waited = ''
  answer = () => new Promise(() => {})
  const start = Date.now()
  const settled = () => void (waited = ` ${(Date.now() - start) / 1000}s`)
  void call().then(settled, settled)
  await vi.advanceTimersByTimeAsync(3_600_000)
  answer = async () => new Response('', { status: 500 })
  const failure = await call().then(
    () => 'resolves',
    () => 'rejects',
  )
  return `${sent[0]?.method} ${sent[0]?.url.pathname.slice(1)} ${envelope().head?.server_id ?? '-'}${waited} ${failure}`
}

const period = { begin_time: '2024-05-01', end_time: '2024-05-31' }
const trips = { ...period, line_list: 1 }

test.each<[string, () => Promise<unknown>, string | Record<Edition, string>]>([
  ['account', () => AccountCommandClient.send_message({ phone: '1' }), 'GET serviceURL Server 30s resolves'],
  ['line queries', () => VehicleLineCommandClient.get_polygon_anchor_ex({ lineid: 1, type: 0 }), 'GET URLNp NPSERVER 120s rejects'],
  [
    'vehicles near a station',
    () => VehicleLineCommandClient.get_line_station_nearVehicle_ex({ items: [], nuv: 1 }),
    'POST URLNp NPSERVER 120s rejects',
  ],
  [
    'the nearest station',
    () => VehicleLineCommandClient.get_line_station({ line_id: 1, latitude: '1', longitude: '2' }),
    'GET bus_query NPSERVER 60s resolves',
  ],
  [
    'the vehicle tree',
    () => VehicleLineCommandClient.get_safe_vehtree({ i_type: '1' }),
    {
      enterprise: 'POST serviceURL testServer 120s rejects',
      manager: 'GET serviceURL testServer 60s resolves',
      dispatch: 'GET serviceURL testServer 60s resolves',
    },
  ],
  ['alarms', () => VehicleLineCommandClient.getAlarmType(), 'GET serviceURL testServer 60s resolves'],
  ['document preview', () => addTask('http://file'), 'GET addTaskURL/addTask - 60s resolves'],
  [
    'the line monitor',
    () => LineMonitorCommandClient.get_current_line_info({ line_id: 1 }),
    {
      enterprise: 'GET URLNp LineServer 30s resolves',
      manager: 'GET serviceURL LineServer 30s resolves',
      dispatch: 'GET busLine LineServer 30s resolves',
    },
  ],
  [
    'dispatching',
    () => DispatchCommandClient.get_lack_type({}),
    {
      enterprise: 'POST serviceURL testServer 120s rejects',
      manager: 'POST serviceURL testServer 120s rejects',
      dispatch: 'POST lineBusURL testServer 120s rejects',
    },
  ],
  ['line figures', () => LineStatsCommandClient.get_line_top_data(), 'GET serviceURL Server 30s resolves'],
  [
    'trips',
    () => LineStatsCommandClient.get_dispatch_info(trips),
    {
      enterprise: 'POST serviceURL testServer 180s rejects',
      manager: 'POST serviceURL testServer 180s rejects',
      dispatch: 'POST lineBusURL testServer 180s rejects',
    },
  ],
  [
    'schedules',
    () => ScheduleCommandClient.get_departure_time_kind({ line_id: 1 }),
    {
      enterprise: 'POST serviceURL testServer 120s resolves',
      manager: 'POST serviceURL testServer 120s resolves',
      dispatch: 'POST WBtestUrl testServer 120s resolves',
    },
  ],
  ['a driver', () => DriverCommandClient.get_vehicle_change_state(), 'GET serviceURL DriverServer 30s resolves'],
  [
    'driver figures',
    () => DriverStatsCommandClient.get_line_tree_for_app(),
    {
      enterprise: 'GET serviceURL testServer 30s resolves',
      manager: 'GET serviceURL Server 30s resolves',
      dispatch: 'GET serviceURL Server 30s resolves',
    },
  ],
  ['fleet figures', () => VehicleStatsCommandClient.get_vehicle_top_data(), 'GET serviceURL Server 15s resolves'],
  ['live vehicles', () => VehicleStatsCommandClient.get_user_vehicle({ vehicle_id: 1 }), 'GET serviceURL testServer 15s resolves'],
  ['tracks', () => TrackCommandClient.get_address({ lat: 1, lng: 2 }), 'GET serviceURL Server 15s resolves'],
  [
    'stations',
    () => StationCommandClient.reorder_line_stations_for_app({ line_id: 1, up_down_type: '1', station_ids: '1,2' }),
    'GET serviceURL Server 30s resolves',
  ],
  [
    'the lines of a station',
    () => StationCommandClient.get_station_lines({ station_id: 1 }),
    {
      enterprise: 'POST serviceURL LineServer 120s rejects',
      manager: 'POST serviceURL LineServer 120s rejects',
      dispatch: 'POST StationMessageURL LineServer 120s rejects',
    },
  ],
  [
    'station editing',
    () => StationEditCommandClient.get_line_anchor_info({ line_id: 1, up_down_type: '0' }),
    'GET serviceURL Server 30s resolves',
  ],
  ['text messages', () => SmsCommandClient.send_sms_info({ vehicleid: 1, sms: '' }), 'GET busSMSURL BusSMSServer 30s resolves'],
  ['the learner', () => LearningCommandClient.get_user_info({}), 'GET onlinebaseURL onlineServer 120s rejects'],
  ['study plans', () => LearningCommandClient.get_plan_doc({ plan_id: 1 }), 'GET studyURL onlineServer 120s rejects'],
  ['exams', () => LearningCommandClient.get_paper_question({ paperID: 1 }), 'GET onlineURL onlineServer 120s rejects'],
])('%s: address, envelope, patience and failure in each edition', async (_, call, expected) => {
  for (const edition of ['enterprise', 'manager', 'dispatch'] as const) {
    sent = []
    vi.stubGlobal('edition', edition)
    expect(await roadOf(call), edition).toBe(typeof expected === 'string' ? expected : expected[edition])
  }
})

test('calls made in one step keep their own command and content', async () => {
  const { get_vehicle_top_data } = VehicleStatsCommandClient
  const find = (phone: string) => AccountCommandClient.send_message({ phone })
  await Promise.all([find('1'), find('2'), get_vehicle_top_data(), DispatchCommandClient.get_lack_type({})])
  const server_id = 'Server'
  expect([0, 1, 2, 3].map(envelope)).toEqual([
    { head: { cmd: 'send_message', server_id }, content: { phone: '1' } },
    { head: { cmd: 'send_message', server_id }, content: { phone: '2' } },
    { head: { cmd: 'get_vehicle_top_data', server_id } },
    { head: { cmd: 'get_lack_type', server_id: 'testServer' }, content: {} },
  ])
})

test("one driver's clock records are asked for by the signed-in user, or by whom the settings name", async () => {
  vi.stubGlobal('testServer', { head: { cmd: '', server_id: 'testServer', user_id: 7, driver_id: 5 } })
  await ScheduleCommandClient.get_driver_kq_detail_ex(period, 12)
  vi.stubGlobal('kqDetailServerId', 's')
  vi.stubGlobal('kqDetailUserId', 'u')
  await ScheduleCommandClient.get_driver_kq_detail_ex(period, 12)
  await ScheduleCommandClient.get_driver_kq_detail_ex(period)
  const cmd = 'get_driver_kq_detail_ex'
  expect([0, 1, 2].map(envelope)).toEqual([
    { head: { cmd, server_id: 'testServer', user_id: 7, isCompress: false, driver_id: 12 }, content: period },
    { head: { cmd, server_id: 's', user_id: 'u', isCompress: false, driver_id: 12 }, content: period },
    { head: { cmd, server_id: 'testServer', user_id: 7 }, content: period },
  ])
})

test('a refused schedule says why', async () => {
  answer = async () => Response.json({ content: { result: '500', describle: '已有排班' } }, { status: 500 })
  expect(await ScheduleCommandClient.get_kq_distance()).toEqual({ content: { result: '500', describle: '已有排班' } })
})

test.each([
  ['that has only arrived counts as refused', { head: { result: '200', describle: '已接收' } }, '操作失败'],
  ['refused in its head keeps the words', { head: { result: '500', describle: '已有排班' } }, '已有排班'],
])('a command %s', async (_, reply, words) => {
  answer = async () => Response.json(reply)
  const told = await ScheduleCommandClient.get_kq_distance()
  expect([isOk(told), describle(told)]).toEqual([false, words])
})

const DRIVER = '{"basic_info":{"i_id":7},"driver_id":12}'
const OFFICE = '{"basic_info":{"i_id":7}}'
test.each<[string, Edition, held: string, kept: string, user: string, sent: string]>([
  ['an id stored as JSON text', 'enterprise', '', '"12"', DRIVER, '12'],
  ['an id stored plain', 'manager', '', '12', DRIVER, '12'],
  ['the id that the envelope holds', 'enterprise', '5', '"12"', DRIVER, '5'],
  ['the stored id in place of the held one', 'manager', '5', '12', DRIVER, '12'],
  ['nobody while the login names none', 'dispatch', '', '12', '{"user_id":3}', ''],
  ['nobody while the login names driver 0', 'dispatch', '', '', '{"user_id":3,"driver_id":0}', ''],
  ['the driver of the login', 'dispatch', '', '', '{"user_id":3,"driver_id":12}', '12'],
  ['nobody, when the driver before has left his id', 'manager', '5', '12', OFFICE, ''],
])('a driver command names %s (%s)', async (_, edition, held, kept, user, expected) => {
  vi.stubGlobal('edition', edition)
  vi.stubGlobal('DriverServer', { head: { cmd: '', driver_id: held } })
  stored.set('dd_driver_id', kept).set('DSUserInfo', user)
  await DriverCommandClient.get_driver_vehicle(period)
  expect(envelope().head.driver_id).toBe(expected)
})

test.each<[Edition, user: string]>([
  ['enterprise', OFFICE],
  ['dispatch', '{"user_id":3}'],
])('a driver whom the phone app names late isn’t taken for whoever has signed in meanwhile (%s)', async (edition, user) => {
  let tell = (_login: string) => {}
  vi.stubGlobal('edition', edition)
  vi.stubGlobal('window', { hostBridge: { callHandler: (_name: string, _data: unknown, answer: typeof tell) => (tell = answer) } })
  const named = namesDriver()
  stored.set('DSUserInfo', user)
  void tell(DRIVER)
  expect(await named).toBe(false)
})

test('whom the phone app calls driver 0 is no driver', async () => {
  vi.stubGlobal('edition', 'manager')
  const callHandler = (_name: string, _data: unknown, answer: (login: string) => void) => answer('{"basic_info":{"i_id":7},"driver_id":0}')
  vi.stubGlobal('window', { hostBridge: { callHandler } })
  expect(await namesDriver()).toBe(false)
})

test('the preview page gets the address of a file with any name', () => {
  const file = 'http://files/公告 a+b?.pdf'
  const { url } = Object.fromEntries(new URL(previewPage(file)).searchParams)
  expect(Buffer.from(url ?? '', 'base64').toString()).toBe(file)
})
