import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { VehicleStatsCommandClient } from '@/clients/dispatch/vehicle-stats'
import { runtimeConfig } from '@/clients/runtime-config'
import { openScreen } from '@/shell/navigation'
import { troubles } from '../../../stand-ins/answers'
import { lineById, stationsOf, vehicleId } from '../../../stand-ins/company/lines'
import { closeApp, fill, fromHost, hostCalls, type OpenScreen, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

// Only what polls and what tells the time stands still: everything else goes on by itself.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: new Date(2024, 5, 7, 8, 42) }))
afterEach(() => {
  vi.useRealTimers()
  closeApp()
})

const rest = (ms = 50) => new Promise((resolve) => setTimeout(resolve, ms))
const polls = () => sent('get_user_vehicle').length
const ids = (...numbers: number[]) => numbers.map(vehicleId).join()
const line = (number: number) => ids(...[1, 2, 3, 4, 5, 6].map((i) => i + 6 * (number - 1)))

const host = {
  native_getLineAnchor: ({ line_id }: { line_id: number }) => ({ coords: lineById(line_id)?.path[1].map(({ lat, lng }) => [lat, lng]) }),
  native_getLineStation: ({ line_id }: { line_id: number }) => ({
    stationList: stationsOf(line_id, 1).map(({ name, lat, lng }) => ({ Name: name, Latitude: lat, Longitude: lng })),
  }),
}

async function openDispatcher(options: OpenScreen = {}) {
  await openApp('/mapMonitoring', { person: 'zhang', host, ...options })
  await expect.poll(() => sent('get_safe_vehtree')).toHaveLength(1)
  await rest()
}

async function tick(name: string) {
  const box = () => document.querySelector<HTMLElement>(`[role=checkbox][aria-label^="${name}"]`)
  await expect.poll(box).toBeTruthy()
  box()?.click()
}
async function pick(...lines: string[]) {
  document.querySelector<HTMLElement>('.ui-search')?.click()
  await tap('第一分公司 (12)')
  for (const name of lines) await tick(name)
  await tap('确认')
}

interface OnMap {
  label: string
  /** Pixels from the line's way. */
  off: number
  left: number
}
/** Each vehicle on the map, by its id. */
function onMap(): Record<string, OnMap> {
  const way = document.querySelector<SVGPolylineElement>('[data-name]')
  const { left = 0, top = 0 } = way?.ownerSVGElement?.getBoundingClientRect() ?? {}
  const points = [...(way?.points ?? [])]
  const found: Record<string, OnMap> = {}
  for (const marker of document.querySelectorAll<HTMLElement>(`[data-key^="1006"]`)) {
    const box = marker.getBoundingClientRect()
    const [x, y] = [box.left + box.width / 2 - left, box.top + box.height / 2 - top]
    const off = Math.min(...points.map((point) => Math.hypot(point.x - x, point.y - y)))
    found[marker.dataset.key ?? ''] = { label: marker.innerText, off, left: box.left }
  }
  return found
}

test('a dispatcher picks a line and watches its vehicles drive along it, on the list and on the map', async () => {
  await openDispatcher()
  await sees('点击搜索车辆 列表模式 (0) 地图模式 当前列表无车辆信息')
  await pick('1路')
  await sees('赣C·01001D、赣C·01002D、赣C·01003D等6辆车 列表模式 (6)')
  await sees('1001 运营 GPS在线 监控在线 车牌号: 赣C·01001D 线路: 1路')
  const speed = () => /1001 .*?速度: (\d+)km/.exec(screenText())?.[1]
  const first = speed()
  const box = document.querySelector('.screen')
  box?.scrollTo(0, 300)

  await tap('地图模式')
  await expect.poll(() => document.querySelectorAll('[data-key]').length).toBe(6 + 15)
  await expect.poll(() => document.querySelector('[data-name]')).toBeTruthy()
  const before = onMap()
  expect(Object.keys(before)).toEqual(line(1).split(','))
  expect(before[vehicleId(1)]?.label).toContain(`速度:${first}`)

  vi.advanceTimersByTime(60_000)
  await expect.poll(() => onMap()[vehicleId(2)]?.left).not.toBe(before[vehicleId(2)]?.left)
  for (const { off } of Object.values(onMap())) expect(off).toBeLessThan(8)
  // An offline one stays where it was.
  expect(onMap()[vehicleId(6)]?.left).toBe(before[vehicleId(6)]?.left)

  document.querySelector<HTMLElement>(`[data-key="${vehicleId(2)}"]`)?.click()
  await sees('自编号: 1002')
  await tap('点击查看详细地址')
  await sees('清江市江南区药都大道')
  // The back key closes the message alone.
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('清江市')
  expect(screenText()).toContain('点击查看详细地址')
  // The chooser covers the whole screen, the vehicle's panel too.
  document.querySelector<HTMLElement>('.ui-search')?.click()
  const lowest = () => document.elementFromPoint(180, innerHeight - 10)
  await expect.poll(() => lowest()?.closest('.ui-layer')).toBeTruthy()
  fromHost('clickBack')
  await expect.poll(() => lowest()?.closest('.panel')).toBeTruthy()
  await tap('列表模式 (6)')
  await expect.poll(() => box?.scrollTop).toBe(300)
})

test('the offline ones alone, until the filter is taken back', async () => {
  await openDispatcher()
  await pick('1路', '2路')
  await sees('列表模式 (12)')
  await tap('筛选')
  await tap('离线')
  await tap('确定')
  await sees('列表模式 (2)')
  vi.advanceTimersByTime(10_000)
  await expect.poll(polls).toBe(2)
  await rest()
  expect(screenText()).toContain('列表模式 (2)')
  await tap('筛选')
  await tap('重置')
  await sees('列表模式 (12)')
})

test('the map leaves a vehicle that was shown on it for the line chosen since', async () => {
  await openDispatcher()
  await pick('1路')
  await sees('列表模式 (6)')
  await tap('地图')
  const way = () => document.querySelector<SVGPolylineElement>('[data-name]')
  await expect.poll(way).toBeTruthy()
  const first = way()?.getAttribute('points')
  document.querySelector<HTMLElement>(`[data-key="${vehicleId(2)}"]`)?.click()
  await sees('点击查看详细地址')
  // The first line goes, the second comes, be it with the second answer.
  troubles.push({ name: 'get_user_vehicle', kind: 'broken', times: 1 })
  await pick('1路', '2路')
  await expect.poll(way).toBeFalsy()
  expect(screenText()).not.toContain('点击查看详细地址')
  vi.advanceTimersByTime(10_000)
  await expect.poll(() => way()?.getAttribute('points') ?? first).not.toBe(first)
  const { left = 0, right = 0 } = way()?.getBoundingClientRect() ?? {}
  expect((left + right) / 2).toBeCloseTo(innerWidth / 2, 0)
})

test('vehicles never stand under the names of others, chosen since, whose answer got lost', async () => {
  await openDispatcher()
  await pick('1路')
  await sees('1001 运营')
  // No more questions from here on, until others are chosen.
  await tap('轨迹')
  troubles.push({ name: 'get_user_vehicle', kind: 'broken', times: 1 })
  await pick('1路', '2路')
  await sees('列表模式 (0) 地图模式 加载中...')
  vi.advanceTimersByTime(10_000)
  await sees('1101 运营')
})

test('from a vehicle to its details and back; settings are kept', async () => {
  await openDispatcher({ person: 'liu', query: { vehicle_id: vehicleId(3) } })
  // Whoever looks into the picker and chooses nothing changes nothing.
  document.querySelector<HTMLElement>('.ui-search')?.click()
  await tap('确认')
  await tap('赣C·01003D')
  await sees('司机(电话)')
  vi.advanceTimersByTime(10_000)
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('司机(电话)')
  expect(polls()).toBe(2)

  await tap('设置')
  await sees('地图监控设置')
  await tap('车牌号')
  await fill('请输入10-30之间数字', '31')
  await tap('保存')
  await tap('确认')
  await fill('请输入10-30之间数字', '20')
  await tap('保存')
  await sees('保存成功！')
  await tap('确认')
  await sees('赣C·01003D 故障 GPS在线 监控在线 自编号: 1003')

  // The new time holds for screens opened from now on.
  await expect.poll(screenText).not.toContain('地图监控设置')
  await openScreen('/driver_mapMonitoring')
  const own = () => sent('get_user_vehicle').filter((content) => (content as { vehicle_id: string }).vehicle_id === ids(1)).length
  await expect.poll(own).toBe(1)
  vi.advanceTimersByTime(19_000)
  expect(own()).toBe(1)
  vi.advanceTimersByTime(1000)
  expect(own()).toBe(2)
})

test.each([
  ['fails=canvas', true],
  ['fails=map', false],
])('a map with %s leaves the list as it is', async (fault, told) => {
  await openDispatcher({ query: { vehicle_id: vehicleId(1) } })
  const { mapServiceURL } = runtimeConfig
  runtimeConfig.mapServiceURL += `?${fault}`
  await tap('地图模式')
  if (told) await sees('当前环境不支持 Canvas！')
  else await rest(1300)
  expect(screenText().includes('当前环境不支持 Canvas！')).toBe(told)
  // One that got lost is asked for again.
  runtimeConfig.mapServiceURL = mapServiceURL
  await expect.poll(() => document.querySelector('[data-zoom]')).toBeTruthy()
  await tap('列表模式 (1)')
  await sees('1001 运营')
})

test('of a vehicle that the service knows nothing about only the labels show, on the list and on the map', async () => {
  const fields = 'vehicle_code self_code line_name Ownername speed gps_time online VideoId VideoOnTime VehicleState angle'.split(' ')
  const nothing = Object.fromEntries(fields.map((name) => [name, null]))
  const items = [{ ...nothing, id: vehicleId(1), line_id: 0, lng_abc: 115.5, lat_abc: 28.05 }] as never
  vi.spyOn(VehicleStatsCommandClient, 'get_user_vehicle').mockResolvedValue({ content: { result: '200', describle: '', items } })
  await openDispatcher({ query: { vehicle_id: vehicleId(1) } })
  await sees('车牌号: 线路: 司机: 速度: 定位时间: 地图')
  await tap('地图模式')
  await expect.poll(() => onMap()[vehicleId(1)]?.label.trim()).toBe('速度:')
  vi.restoreAllMocks()
})

test('the back key closes what is open, then the web view', async () => {
  await openDispatcher()
  await tap('地图模式')
  await tap('排序')
  for (const gone of ['排序方式', '地图模式']) {
    expect(hostCalls.filter(({ name }) => name === 'native_goBack')).toEqual([])
    fromHost('clickBack')
    if (gone === '排序方式') await expect.poll(screenText).not.toContain(gone)
    else await sees('当前列表无车辆信息')
  }
  fromHost('clickBack')
  expect(hostCalls.at(-1)?.name).toBe('native_goBack')
})

test('vehicles that are no longer chosen do not come back with a late answer', async () => {
  await openDispatcher({ troubles: [{ name: 'get_user_vehicle', kind: 'late', value: 300 }] })
  await pick('1路')
  await pick('1路')
  await sees('点击搜索车辆')
  await rest(400)
  expect(screenText()).toContain('列表模式 (0)')
})

test.each([
  ['a refusal', 'refused' as const, '请求失败500'],
  ['no answer', 'broken' as const, '请求失败'],
])('%s to the first polls is told once and closes the web view; later ones are not told', async (_, kind, words) => {
  const asked = vi.spyOn(VehicleStatsCommandClient, 'get_user_vehicle')
  await openDispatcher({ troubles: [{ name: 'get_user_vehicle', kind, times: 2 }], query: { vehicle_id: vehicleId(1) } })
  vi.advanceTimersByTime(10_000)
  // Both have failed before the user closes the alert.
  await Promise.all(asked.mock.results.map(({ value }) => value))
  asked.mockRestore()
  await sees(words)
  await tap('确认')
  await expect.poll(() => hostCalls.filter(({ name }) => name === 'native_goBack')).toHaveLength(1)
  await expect.poll(screenText).not.toContain(words)
  await rest(500)
  expect(screenText()).not.toContain(words)
  vi.advanceTimersByTime(10_000)
  await sees('列表模式 (1)')

  troubles.push({ name: 'get_user_vehicle', kind })
  vi.advanceTimersByTime(10_000)
  await rest()
  expect(screenText()).toContain('列表模式 (1)')
  expect(screenText()).not.toContain(words)
})

test('a choice from more than ten lines is refused where there is such a limit', async () => {
  const children = Array.from({ length: 11 }, (_, i) => {
    const parent_id = (20 << 24) + i
    return { id: parent_id, name: `${i}路`, parent_id: 1, children: [{ id: vehicleId(i + 1), name: `${i}号车`, parent_id, children: [] }] }
  })
  const tree = { content: { result: '200', items: { id: 1, name: '公司', parent_id: 0, children } } }
  await openDispatcher({
    edition: 'manager',
    host: { native_getCarTree: tree },
    troubles: [{ name: 'get_safe_vehtree', kind: 'refused' }],
  })
  await tap('点击搜索车辆')
  for (const { name } of children) await tick(name)
  await tap('确认')
  await sees('请选择线路少于10条(已选11条)')
  await tap('确定')
  await tick('0路')
  // The picker's arrow closes it first and reports then.
  const goBack = () => document.querySelector<HTMLElement>('.ui-layer .van-nav-bar__left')?.click()
  goBack()
  await sees('1号车、2号车、3号车等10辆车 列表模式 (10)')
  expect(screenText()).not.toContain('搜索车辆 ')

  await tap('1号车、2号车、3号车')
  await tick('0路')
  goBack()
  await sees('请选择线路少于10条(已选11条)')
  await tap('确定')
  await sees('1号车、2号车、3号车等10辆车 列表模式 (10)')
  expect(screenText()).not.toContain('已选择')
})

test('an unfolded entry stays unfolded: nothing is asked for meanwhile', async () => {
  await openDispatcher({ edition: 'manager', query: { vehicle_id: vehicleId(1) } })
  await tap('更多')
  await sees('地图 轨迹 视频 回放 短信 班次 语音 收起')
  vi.advanceTimersByTime(30_000)
  expect(polls()).toBe(1)
  // Only its last icon starts the questions again, so it must outlive a look at the map.
  await tap('地图模式')
  await tap('列表模式 (1)')
  await tap('收起')
  vi.advanceTimersByTime(10_000)
  expect(polls()).toBe(2)
})

test('questions go on when the icon that would start them again has gone', async () => {
  await openDispatcher({ edition: 'manager', query: { vehicle_id: vehicleId(1) } })
  await tap('更多')
  // With its vehicle:
  await pick('2路')
  await sees('列表模式 (6)')
  vi.advanceTimersByTime(10_000)
  expect(polls()).toBe(3)

  // With icons that were switched off:
  await tap('更多')
  await tap('设置')
  for (const name of ['实时视频', '录像回放', '语音对讲', '保存', '确认']) await tap(name)
  await expect.poll(screenText).not.toContain('地图监控设置')
  vi.advanceTimersByTime(10_000)
  expect(polls()).toBe(4)
})

test('questions go on when a filter hides the icon that would start them again', async () => {
  await openDispatcher({ edition: 'manager', query: { vehicle_id: vehicleId(1) } })
  for (const name of ['更多', '筛选', '离线', '确定']) await tap(name)
  await sees('列表模式 (0)')
  vi.advanceTimersByTime(10_000)
  expect(polls()).toBe(2)
})

test('who isn’t a driver is told so, and nobody’s vehicles are asked for', async () => {
  await openApp('/driver_mapMonitoring', { person: 'zhang' })
  await sees('请以司机身份登录')
  expect(sent('get_driver_vehicle')).toEqual([])
})

test.each([
  ['enterprise', '/driver_mapMonitoring', '地图 轨迹', '2024-06-08', 'driver_TrackPlayback'],
  ['dispatch', '/mapMonitoring', '地图 轨迹 班次', '2024-6-8', 'track-playback'],
  // Not right after the first: the same request twice within a moment counts as a double tap.
  ['manager', '/driver_mapMonitoring', '地图 轨迹', '2024-06-08', 'driver_TrackPlayback'],
] as const)('a driver of the %s edition sees his vehicles of the day', async (edition, path, icons, end_time, track) => {
  await openApp(path, { edition, person: 'liu' })
  await sees(`列表模式 (1) 地图模式 1001 运营 GPS在线 监控在线`)
  expect(sent('get_driver_vehicle')).toEqual([{ begin_time: '2024-06-07', end_time }])
  expect(screenText().endsWith(icons)).toBe(true)
  await rest(400) // The same request as in the edition before would pass for a second tap.
  await tap('轨迹')
  const request = JSON.parse(String(hostCalls.at(-1)?.data))
  expect(request).toMatchObject({ title: '轨迹', path: track, parameter: { id: vehicleId(1), carOnLine: '在线' } })
})
