import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { troubles } from '../../../stand-ins/answers'
import { lines, stationsOf, vehicleId } from '../../../stand-ins/company/lines'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { replaceVehicle, tripNow, whereIs } from '../../../stand-ins/company/trips'
import { vehicleById, vehicles } from '../../../stand-ins/company/vehicles'
import { closeApp, find, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import Board from './board/bus-sq-s.vue'

// Only what polls and what tells the time stands still: everything else goes on by itself.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: new Date(2024, 5, 7, 8, 42) }))
afterEach(() => {
  vi.useRealTimers()
  closeApp()
})

const [first, second] = lines.map(({ id }) => id) as [number, number]
const people = { person: 'zhang', host: phoneData }
const tags = () => [...document.querySelectorAll('.tag')].map((tag) => tag.textContent?.trim()).sort()
const standsOn = (direction: number) =>
  vehicles.filter((vehicle) => vehicle.lineId === first && whereIs(vehicle).direction === direction).map(({ selfNumber }) => selfNumber)
const codes = () => tags().map((text) => text?.replace(/^.：/, ''))
const told = (name: string) => hostCalls.filter((call) => call.name === name).map(({ data }) => data)

async function choose(company: string, line: string) {
  await tap(company)
  await tap(line)
}

test('a dispatcher chooses a line, watches its vehicles, taps one and a station, and goes to what is left to do', async () => {
  await openApp('/bus-sketch', people)
  // Vue takes no event for a listener that is as old as the event.
  vi.advanceTimersByTime(1)
  await sees('0 车辆总数')
  await tap('菜单')
  await tap('未处理班次')
  await sees('请先选择一条线路！')
  await tap('请选择线路')
  await choose('第一分公司(2)', '1路')
  await sees('1路 上行 火车站 东客站 首:06:00末:21:30 6 车辆总数')
  await expect.poll(codes).toEqual(standsOn(1).sort())
  expect(JSON.parse(localStorage.getItem('DSDrivingNum') ?? '')).toEqual({ id: first, name: '1路' })

  await tap('换向')
  await sees('下行 东客站 火车站')
  await expect.poll(codes).toEqual(standsOn(2).sort())
  expect(sent('get_Line_Vehicles').at(-1)).toMatchObject({ line_id: String(first), up_down: '2', type: 1 })

  // Whoever takes a trip over drives in its place from the next refresh on.
  const [gone] = standsOn(2)
  const driver = vehicles.find(({ selfNumber }) => selfNumber === gone)
  const trip = tripNow(driver?.id)
  const spare = vehicleById(vehicleId(20))
  if (!trip || !driver || !spare) throw new Error('nobody drives')
  replaceVehicle([trip], spare.id, spare.driverId)
  vi.advanceTimersByTime(5000)
  await expect.poll(codes).toContain(spare.selfNumber)
  await tap(find(spare.selfNumber)?.textContent?.trim() ?? '')
  await sees(`${spare.plate}`)
  await sees('发车时刻表:')
  await tap('班次')
  expect(JSON.parse(String(told('native_pushNextVCOfParameter')[0]))).toEqual({
    title: '班次',
    parameter: { id: spare.id, vehicle_code: spare.plate },
    path: 'flight-information',
  })
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('发车时刻表:')
  replaceVehicle([trip], driver.id, driver.driverId)

  await tap('中心广场')
  await sees('站点方向:下行 1路 2路')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('站点方向')
  await tap('菜单')
  await tap('未处理班次')
  expect(JSON.parse(String(told('native_abnormal_shift')[0]))).toEqual({ title: '未处理班次', path: 'abnormal-shift', line_id: first })
  expect(told('native_goBack')).toEqual([])
  fromHost('clickBack')
  expect(told('native_goBack')).toHaveLength(1)
})

test('lines that got lost come while their chooser is open, their stations when asked for again', async () => {
  let asked = 0
  const native_getLineTree = () => (asked++ ? phoneData.native_getLineTree?.('') : '')
  let stations = 0
  const native_getLineStation = (line: unknown) => (stations++ ? phoneData.native_getLineStation?.(line) : '')
  const troubles = [{ name: 'get_current_line_info', kind: 'broken' } as const]
  await openApp('/bus-sketch', {
    ...{ ...people, edition: 'manager', troubles },
    host: { ...phoneData, native_getLineTree, native_getLineStation },
  })
  await expect.poll(() => asked).toBe(1)
  // A tap before that answer would wait for it.
  await new Promise((resolve) => setTimeout(resolve, 300))
  await tap('请选择线路')
  await choose('第一分公司(2)', '1路')
  await sees('-- 车辆总数')
  await tap('重新加载')
  await sees('1路 上行 火车站')
})

test('refused lines say why, and come at the next try', async () => {
  const troubles = [{ name: 'get_line_tree_for_app', kind: 'refused', text: '服务升级中', times: 1 } as const]
  await openApp('/bus-sketch', { ...people, host: { ...phoneData, native_getLineTree: '' }, troubles })
  await tap('请选择线路')
  await sees('服务升级中')
  await tap('重新加载')
  await choose('第一分公司(2)', '1路')
  await sees('1路 上行')
})

test('kinds of vehicles are hidden once the choice is saved, not before', async () => {
  await openApp('/bus-sketch', { ...people, edition: 'dispatch' })
  await tap('请选择线路')
  await choose('第一分公司(2)', '1路')
  await expect.poll(tags).toContain('非：1003')
  const all = tags()
  for (const end of ['返回', '保存']) {
    await tap('菜单')
    await tap('选项设置')
    await tap('显示非运营')
    if (end === '返回') fromHost('clickBack')
    else await tap('保存')
    if (end === '保存') {
      await tap('确认')
      await expect.poll(tags).toEqual(all.filter((text) => !text?.startsWith('非')))
    }
    await expect.poll(screenText).not.toContain('选择示意图显示信息')
  }
  const stored = JSON.parse(localStorage.getItem('DSDrivingSetting') ?? '[]')
  expect(stored.map(({ checkeds }: { checkeds: boolean }) => checkeds)).toEqual([true, true, false])
})

test('what comes late belongs to the line it was asked for; a failed refresh leaves what stands there', async () => {
  const late: Record<string, (value: unknown) => void> = {}
  const host = {
    ...phoneData,
    native_getLineStation: (asked: { line_id: number; up_down_type: number }) =>
      asked.line_id === first
        ? new Promise((resolve) => void (late[String(asked.line_id)] = resolve))
        : phoneData.native_getLineStation?.(asked),
  }
  await openApp('/bus-sketch', { ...people, host })
  await tap('请选择线路')
  troubles.push({ name: 'get_current_line_info', kind: 'late', value: 1500, times: 1 })
  await choose('第一分公司(2)', '1路')
  await sees('加载中')
  await expect.poll(() => late[String(first)]).toBeTruthy()
  await tap('1路')
  await choose('第一分公司(2)', '2路')
  await sees('上行 北门停车场 开发区管委会 首:06:10')
  late[String(first)]?.(phoneData.native_getLineStation?.({ line_id: first, up_down_type: 1 }))
  await expect.poll(codes).not.toEqual([])
  await new Promise((resolve) => setTimeout(resolve, 1600))
  expect(screenText()).toContain('上行 北门停车场 开发区管委会 首:06:10')
  expect(sent('get_Line_Vehicles').every((content) => (content as { line_id: string }).line_id === String(second))).toBe(true)

  const standing = tags()
  for (const kind of ['refused', 'broken'] as const) {
    troubles.push({ name: 'get_Line_Vehicles', kind, times: 1 })
    vi.advanceTimersByTime(5000)
    await new Promise((resolve) => setTimeout(resolve, 100))
    expect(tags()).toEqual(standing)
  }

  // A station that the service doesn't tell of: the sheet stays closed.
  troubles.push({ name: 'get_station_lines', kind: 'refused', text: '站点停用', times: 1 })
  await tap('文化宫')
  await sees('站点停用')
  expect(screenText()).not.toContain('站点方向')
})

const cards = () => document.querySelector('li[aria-hidden=false]')?.textContent ?? ''
const onMap = (key: string) => document.querySelector<HTMLElement>(`[data-key="${key}"]`)

test('a line on the map shows the station of its address, and the same one after a change of direction', async () => {
  const stops = stationsOf(first, 1)
  await openApp(`/bus-map/${first}/1/${stops[2]?.id}/x`, people)
  await expect.poll(cards).toContain('胜利路口')
  await expect.poll(() => onMap('chosen')?.textContent).toBe('胜利路口')
  await expect.poll(screenText).toMatch(/\d+站\/\d+米 \d+ Km\/h\((约\d+分钟|即将到站)\)/)
  await expect.poll(() => sent('get_line_vehicles_map').length).toBeGreaterThan(0)

  onMap('4')?.click()
  await expect.poll(cards).toContain('人民医院')
  await tap('换向')
  await tap('换向')
  await expect.poll(() => onMap('chosen')?.title).toBe('人民医院下行')
  expect(cards()).toContain('人民医院')
  expect(sent('get_stationinfo_by_line')).toEqual([
    { lineid: first, type: 1 },
    { lineid: first, type: 2 },
  ])
})

test('a finger turns the cards, and the map follows', async () => {
  await openApp(`/bus-map/${first}/1/0/x`, { ...people })
  await expect.poll(cards).toContain('火车站')
  const box = document.querySelector('li[aria-hidden=false]')
  const drag = (type: string, clientX: number) => box?.dispatchEvent(new PointerEvent(type, { clientX, bubbles: true, pointerId: 1 }))
  // A third of the width is enough to turn the page, less isn't.
  for (const [way, name] of [
    [-90, '火车站'],
    [-130, '站前广场'],
  ] as const) {
    drag('pointerdown', 300)
    drag('pointermove', 300 + way)
    drag('pointerup', 300 + way)
    await expect.poll(() => onMap('chosen')?.textContent).toBe(name)
    expect(cards()).toContain(name)
  }
  // A tap moves nothing, though a finger trembles.
  const asked = sent('get_line_vehicles_map').length
  drag('pointerdown', 300)
  drag('pointermove', 309)
  drag('pointerup', 309)
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(sent('get_line_vehicles_map')).toHaveLength(asked)
})

test('a board winds down the screen with its vehicles, and a tap chooses a station', async () => {
  const events: unknown[] = []
  const board = async () => () =>
    h(Board, { id: first, stationId: 1103, onOnOk: (station: object) => events.push((station as { name: string }).name) })
  await openApp('/board', { ...people, routes: [{ path: '/board', component: board }] })
  await sees('东客站上行')
  await expect.poll(codes).toEqual(standsOn(1).sort())
  await tap('药都大道上行')
  await tap('药都大道上行')
  expect(events).toEqual(['胜利路口上行', '药都大道上行', ''])
  const box = (name: string) => find(name)?.closest('li')?.getBoundingClientRect() ?? new DOMRect()
  expect(box('百货大楼上行').left).toBeCloseTo(box('人民医院上行').left, 0)
  expect(box('中心广场上行').left).toBeLessThan(box('百货大楼上行').left)
})
