import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openScreen } from '@/shell/navigation'
import { useSharedState } from '@/shell/shared-state'
import { troubles } from '../../../stand-ins/answers'
import { vehicleId } from '../../../stand-ins/company/lines'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { replaceVehicle, tripsBetween } from '../../../stand-ins/company/trips'
import { closeApp, find, fromHost, hostCalls, type OpenScreen, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 5, 7, 8, 42) }))
afterEach(() => {
  vi.useRealTimers()
  closeApp()
})

const hour = { startTime: '2024-06-07 07:00:00', endTime: '2024-06-07 08:00:00' }
const byHost = { vehicle_id: vehicleId(1), vehicle_code: '赣C·01001D', ...hour }
const DEFAULT_EVENTS = 'startLocation,endLocation,attendance,offLine,timeOut,overSpeed'
const asked = () => sent('get_vehicle_trick') as Record<string, unknown>[]
const track = () => document.querySelector('[data-name="路线0"]')
const stations = () => [...document.querySelectorAll('[data-key]')].filter(({ textContent }) => textContent?.trim()).length
const slider = () => Number(document.querySelector('[role=slider]')?.getAttribute('aria-valuenow'))
const openPlayback = (options: OpenScreen = {}) => openApp('/track-playback', { person: 'zhang', host: phoneData, ...options })
/** What the title opens. */
const choose = () => document.querySelector<HTMLElement>('.playback-bar .title')?.click()
const backHome = () => hostCalls.filter(({ name }) => name === 'native_goBack').length

test('a dispatcher picks a vehicle and replays its day', async () => {
  await openPlayback()
  await sees('请选择车辆 2024-06-07 00:00:00 至 2024-06-07 23:59:59')
  await tap('搜索')
  await expect.poll(() => find('确认')).toBeTruthy()
  await tap('确认')
  expect(asked()).toEqual([])

  choose()
  for (const name of ['第一分公司', '1路', '赣C·01001D']) await tap(name)
  await expect.poll(screenText).not.toContain('车辆选择')
  expect(asked()).toEqual([])
  await tap('搜索')
  await expect.poll(track).toBeTruthy()
  expect(asked()).toEqual([
    {
      vehicleID: vehicleId(1),
      beginTime: '2024-06-07 00:00:00',
      endTime: '2024-06-07 23:59:59',
      repeatPoint: true,
      keyEvents: DEFAULT_EVENTS,
    },
  ])
  await sees('车牌号:赣C·01001D 速度:')
  await sees('时间:06-07 00:00:00')
  await expect.poll(stations).toBeGreaterThan(5)
  // The line lies below the track, which it would else hide.
  const paths = () => [...document.querySelectorAll<SVGElement>('[data-name]')].map(({ dataset }) => dataset.name)
  await expect.poll(paths).toEqual(['轨迹1', '路线0'])

  for (const next of [2, 3, 4, 5, 1, 2]) {
    await tap('播放速度')
    await sees(`${next}.0X`)
  }
  await tap('播放')
  await expect.poll(slider).toBeGreaterThan(0)
  await tap('暂停')
  const rested = slider()
  await tap('播放')
  await expect.poll(slider).toBeGreaterThan(rested)
  await tap('车辆信息')
  await sees('自编号: 1001')
  expect(find('播放')).toBeTruthy()
  await tap('点击获取详细地址')
  await sees('清江市江南区')
  await tap('确认')
  await tap('班次')
  expect(hostCalls.pop()?.data).toBe(
    JSON.stringify({ title: '班次', path: 'flight-information', parameter: { vehicle_code: '赣C·01001D', id: vehicleId(1) } }),
  )
  await tap('停止')
  await expect.poll(slider).toBe(0)

  await tap('关键时间线')
  await sees('刘洋上班考勤')
  // One layer at a time, then the web view.
  fromHost('clickBack')
  await expect.poll(() => find('刘洋上班考勤')).toBeFalsy()
  expect(screenText()).toContain('自编号: 1001')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('自编号: 1001')
  expect(backHome()).toBe(0)
  fromHost('clickBack')
  expect(backHome()).toBe(1)
})

test('the slider, to its end; a stretch of the speed analysis comes back to the map', async () => {
  await openPlayback({ query: byHost })
  await expect.poll(track).toBeTruthy()
  await sees('时间:06-07 07:00:00')
  const bar = document.querySelector('.van-slider')
  const { right = 0, top = 0 } = bar?.getBoundingClientRect() ?? {}
  bar?.dispatchEvent(new MouseEvent('click', { clientX: right, clientY: top, bubbles: true }))
  await sees('时间:06-07 08:00:00')
  // From the end it begins again.
  await tap('播放')
  await sees('时间:06-07 07:00')
  await tap('停止')

  // The analysis is that of a vehicle, which comes before its stations.
  await expect.poll(stations).toBeGreaterThan(5)
  await tap('平均速度')
  await sees('轨迹速度分析')
  await sees('超速记录(')
  await expect.poll(() => document.querySelector('canvas')).toBeTruthy()
  await tap('缓行记录')
  await tap('超速记录')
  const [, begin = '', end = ''] = /开始时间 (\S+ \S+) 结束时间 (\S+ \S+)/.exec(screenText()) ?? []
  document.querySelector<HTMLElement>('.show')?.click()
  await expect.poll(asked).toHaveLength(2)
  expect(asked()[1]).toMatchObject({ vehicleID: String(vehicleId(1)), beginTime: begin, endTime: end })
  await sees(`${begin} 至 ${end}`)
  // The calendar begins with its day, a whole one.
  await tap(begin)
  await sees(`开始时间: ${begin.split(' ')[0]} 00:00:00 截止时间: ${end.split(' ')[0]} 23:59:59`)
  expect(useSharedState().TrajectoryCar).toBeNull()
})

test('settings are applied on return and asked for with the next search; leaving asks about what was changed', async () => {
  await openPlayback({ query: byHost })
  await expect.poll(stations).toBeGreaterThan(5)
  await tap('设置')
  await sees('轨迹回放设置')
  await tap('取消')
  await expect.poll(screenText).not.toContain('轨迹回放设置')

  await tap('设置')
  for (const name of ['车牌号', '显示站点名称', '显示线路', '进出场站', '异常离线']) await tap(name)
  await tap('取消')
  await sees('是否保存当前修改的轨迹回放设置？')
  await tap('保存')
  await sees('保存成功')
  await expect.poll(screenText).not.toContain('轨迹回放设置')
  await expect.poll(stations).toBe(0)
  expect(document.querySelector('[data-name="轨迹1"]')).toBeNull()
  await expect.poll(track).toBeTruthy()
  expect(asked()).toHaveLength(1)
  await tap('搜索')
  await expect.poll(asked).toHaveLength(2)
  expect(asked()[1]?.keyEvents).toBe('startLocation,endLocation,attendance,outStation,timeOut,overSpeed')
})

test('a refused or lost track empties the screen and says so; a late one comes under no other name', async () => {
  await openPlayback({ query: byHost })
  await expect.poll(track).toBeTruthy()
  await sees('车牌号:赣C·01001D')
  // The stations come after the vehicle.
  await expect.poll(stations).toBeGreaterThan(5)
  await tap('车辆信息')
  await sees('自编号: 1001')
  troubles.push({ name: 'get_vehicle_trick', kind: 'refused', text: '轨迹服务繁忙', times: 1 })
  await tap('搜索')
  await sees('轨迹服务繁忙')
  await sees('--(KM) 总里程')
  expect(track()).toBeNull()
  // The panel has gone with the vehicle: there is nothing left to close.
  fromHost('clickBack')
  expect(backHome()).toBe(1)
  await tap('车辆信息')
  await sees('数据错误')
  await tap('确认')
  troubles.push({ name: 'get_vehicle_trick', kind: 'broken', times: 1 })
  await tap('搜索')
  await sees('网络异常')

  troubles.push({ name: 'get_vehicle_trick', kind: 'late', value: 1000, times: 1 })
  await tap('搜索')
  const alarm = { id: vehicleId(8), name: '赣C·01102D', startTime: '2024-06-07 08:00:00', endTime: '2024-06-07 08:02:00' }
  await openScreen('/track-playback-setting')
  await sees('轨迹回放设置')
  await openScreen('/track-playback', alarm)
  await sees('赣C·01102D 2024-06-07 08:00:00 至 2024-06-07 08:02:00')
  await new Promise((resolve) => setTimeout(resolve, 1500))
  expect(track()).toBeNull()
  expect(screenText()).toContain('--(KM) 总里程')
  await tap('搜索')
  await expect.poll(track).toBeTruthy()
  expect(asked().pop()).toMatchObject({ vehicleID: String(vehicleId(8)), beginTime: alarm.startTime })
})

test('an alarm leads to its own vehicle and minutes, whatever was searched for since', async () => {
  const alarm = { id: vehicleId(8), name: '赣C·01102D', startTime: '2024-06-07 08:00:00', endTime: '2024-06-07 08:02:00' }
  const own = '赣C·01102D 2024-06-07 08:00:00 至 2024-06-07 08:02:00'
  await openPlayback({ query: alarm })
  await sees(own)
  choose()
  for (const name of ['第一分公司', '1路', '赣C·01001D', '搜索']) await tap(name)
  await expect.poll(track).toBeTruthy()
  // The settings lead back to what was searched for.
  await tap('设置')
  await tap('取消')
  await expect.poll(screenText).not.toContain('轨迹回放设置')
  await sees('赣C·01001D 2024-06-07 00:00:00')
  await openScreen('/complaintRecord')
  await expect.poll(track).toBeFalsy()
  await openScreen('/track-playback', alarm)
  await sees(own)
  expect(track()).toBeNull()
})

test.each([
  ['enterprise', '/driver_TrackPlayback', '2024-06-08', '赣C·01001D 2024-06-07 至 2024-06-08'],
  ['manager', '/driver_TrackPlayback', '2024-06-08', '2024-06-07 00:00:00 至 23:59:59 赣C·01001D'],
  ['dispatch', '/track-playback', '2024-6-8', '2024-06-07 00:00:00 至 23:59:59 赣C·01001D'],
] as const)('a driver of the %s edition sees the own vehicle’s way at once', async (edition, path, next, title) => {
  await openApp(path, { edition, person: 'liu' })
  await expect.poll(track).toBeTruthy()
  await sees(title)
  expect(sent('get_driver_vehicle')).toEqual([{ begin_time: '2024-06-07', end_time: next }])
  expect(asked()).toMatchObject([{ vehicleID: vehicleId(1), beginTime: '2024-06-07', endTime: next }])
})

test('somebody who is no driver sees nobody’s way', async () => {
  await openApp('/driver_TrackPlayback', { person: 'wang' })
  await sees('请以司机身份登录')
  expect(sent('get_driver_vehicle')).toEqual([])
})

test('a driver’s vehicles that got lost are asked for again by who wants to choose one', async () => {
  await openApp('/track-playback', {
    edition: 'dispatch',
    person: 'liu',
    troubles: [{ name: 'get_driver_vehicle', kind: 'broken', times: 1 }],
  })
  await sees('网络异常')
  await tap('请选择车辆')
  await expect.poll(track).toBeTruthy()
})

test('a day on which the driver had no vehicle empties vehicle and track', async () => {
  await openApp('/driver_TrackPlayback', { edition: 'manager', person: 'liu' })
  await expect.poll(track).toBeTruthy()
  const day = new Date(2024, 5, 3).getTime()
  const trips = tripsBetween(day, day + 86_400_000, ({ vehicleId: id }) => id === vehicleId(1))
  replaceVehicle(trips, vehicleId(2), 0)
  const chooseThird = async () => {
    choose()
    await tap('3')
    await tap('确定')
  }
  troubles.push({ name: 'get_driver_vehicle', kind: 'refused', text: '没有权限', times: 1 })
  await chooseThird()
  await sees('没有权限')
  // Another day's track would stand under this one.
  expect(track()).toBeNull()
  await chooseThird()
  await sees('暂无数据')
  await sees('2024-6-3 00:00:00 至 23:59:59 请选择车辆')
  expect(track()).toBeNull()
  expect(sent('get_driver_vehicle').pop()).toEqual({ begin_time: '2024-6-3', end_time: '2024-6-3 23:59:59' })
})

test('a page of another system opens a track by its address, whatever this device has stored', async () => {
  const dt = btoa(`${hour.startTime},${hour.endTime}`)
  await openApp('/track-playback-Web', { person: 'zhang', query: { vehid: vehicleId(2), dt } })
  await expect.poll(track).toBeTruthy()
  expect(asked()).toMatchObject([
    { vehicleID: String(vehicleId(2)), beginTime: hour.startTime, endTime: hour.endTime, keyEvents: DEFAULT_EVENTS },
  ])
  await sees('车牌号:赣C·01002D')
  expect([localStorage.getItem('DStrackPlaybackOption'), document.title]).toEqual([null, '调度系统'])

  // Loaded anew during the speed analysis, where the stretch shown before was chosen again.
  const router = await openApp('/track-playback-setting', { person: 'zhang' })
  const [vehicle_id, fromTime, toTime] = [vehicleId(2), hour.startTime, hour.endTime]
  useSharedState().TrajectoryCar = { vehicle_id, vehicle_code: '', fromTime, toTime }
  await router.push({ path: '/track-playback-Web', query: { vehid: vehicle_id, bdt: fromTime, edt: toTime } })
  await expect.poll(track).toBeTruthy()
})
