import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { troubles } from '../../../stand-ins/answers'
import { lines, vehicleId } from '../../../stand-ins/company/lines'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { commandAnswers } from '../../../stand-ins/dispatch/index'
import { choose } from '../../../tests/screens/choose'
import { closeApp, fill, find, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

// At noon half of the day's trips are driven.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 5, 7, 12) }))
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
  closeApp()
})

const today = '2024-06-07'
const plain = '2024-6-7'
const host = phoneData
const ids = (...numbers: number[]) => numbers.map(vehicleId).join()
const gone = (text: string) => expect.poll(screenText).not.toContain(text)
const total = () => Number(/合计 (\d+)/.exec(screenText())?.[1])
const last = (name: string) => sent(name).at(-1) as Record<string, unknown>
const BAR_MENU = '.van-nav-bar [aria-label="菜单"]'
const css = async (selector: string) => {
  await expect.poll(() => document.querySelector(selector)).toBeTruthy()
  document.querySelector<HTMLElement>(selector)?.click()
}

async function pick(...names: string[]) {
  await css('.ui-search')
  await tap('第一分公司')
  for (const name of names) await css(`[role=checkbox][aria-label^="${name}"]`)
  await tap('确认')
  await gone('搜索车辆')
}

async function pickTime(label: string, hour: string) {
  await tap(label)
  await sees(`选择${label}`)
  await css('.van-picker__confirm')
  const wheel = () => document.querySelectorAll('.van-picker-column')
  await expect.poll(() => wheel().length).toBe(3)
  await expect.poll(() => wheel()[0]?.querySelectorAll('li').length).toBe(24)
  wheel()[0]?.querySelectorAll('li')[Number(hour)]?.click()
  await css('.van-picker__confirm')
  await holds(label, `${today} ${hour}:00:00`)
}

async function fillTrip(task: string) {
  await choose('线路', '1路', '车辆', '赣C·01001D', '司机', '刘洋', '起始站点')
  // A refusal may come when they are already wanted.
  await expect.poll(() => find('火车站上行') ?? find('重新加载')?.click()).toBeTruthy()
  await choose('火车站上行', '终点站点', '东客站上行')
  await fill('任务号', task)
  await pickTime('规定发车时间', '01')
  await pickTime('规定到达时间', '02')
}

/** The states stand on the cards as well, so the panel must be there first. */
async function filterBy(...states: string[]) {
  await tap('筛选')
  await sees('排班显示')
  await choose(...states, '确定')
}

test('a dispatcher looks up the trips of vehicles, narrows them, adds one and finds it among the others', async () => {
  const native_getAllCar = vi.fn(host.native_getAllCar).mockReturnValueOnce('' as never)
  await openApp('/shift-management', { person: 'zhang', host: { ...host, native_getAllCar } })
  await sees('点击搜索车辆 暂无数据')
  await tap('查询')
  await sees('请选择车辆')
  expect(sent('get_dispatch_info')).toEqual([])

  await pick('1路')
  await sees('等6车辆 1路 火车站 上行 1路 东客站 下行')
  expect(last('get_dispatch_info')).toEqual({ vehicle_list: ids(1, 2, 3, 4, 5, 6), begin_time: today, end_time: `${plain} 23:59:59` })
  // The phone app has the company's tree.
  expect(sent('get_safe_vehtree')).toEqual([])
  await tap('上行')
  await sees('车牌号:赣C·01')
  const all = total()
  expect(last('get_dispatch_info_erp')).toMatchObject({ begin_time: today, end_time: `${plain} 23:59:59`, type: 0 })
  expect(document.querySelectorAll('article')).toHaveLength(10)

  await filterBy('已发', '已完成')
  await expect.poll(() => last('get_dispatch_info_erp').type).toBe(13)
  await gone('排班显示')
  await expect.poll(total).toBeLessThan(all)

  // What the form offers got lost on its way: a tap on a field asks again.
  const once = { kind: 'refused', times: 1 } as const
  troubles.push({ name: 'get_driver_info_for_app', ...once }, { name: 'get_station_info_for_app', ...once })
  await css(BAR_MENU)
  await choose('添加班次')
  await sees('班次编辑')
  await gone('合计')
  await tap('确认')
  await sees('请填写完整信息')
  await tap('确认')
  await gone('请填写完整信息')
  // The stations of a line chosen by mistake hold up nobody.
  troubles.unshift({ name: 'get_station_info_for_app', kind: 'lost', times: 1 })
  await choose('线路', '2路')
  await fillTrip('77')
  const add = { name: 'add_dispatch_info', times: 1 } as const
  troubles.push({ ...add, kind: 'broken' }, { ...add, kind: 'refused', text: '司机已排班' })
  await tap('确认')
  await sees('网络异常')
  await tap('确认')
  await sees('没有收到结果')
  expect(sent('add_dispatch_info')).toHaveLength(1)
  await tap('确认')
  await sees('司机已排班')
  await gone('没有收到结果')
  await holds('终点站点', '东客站上行')
  await tap('确认')
  await tap('确认')
  await sees('添加成功！')
  const tapOn = () => {
    find('确认')?.click()
    return screenText()
  }
  await expect.poll(tapOn).not.toContain('班次编辑')
  expect(sent('add_dispatch_info')).toHaveLength(3)
  expect(sent('get_station_info_for_app')).not.toContainEqual(expect.objectContaining({ line_id: '' }))
  expect(last('add_dispatch_info')).toEqual({
    ...{ line_id: lines[0]?.id, vehicle_id: vehicleId(1), driver_id: expect.anything(), task_id: '77' },
    ...{ dispatch_start_time: `${today} 01:00:00`, dispatch_end_time: `${today} 02:00:00`, true_start_time: '', true_end_time: '' },
    ...{ start_station_id: expect.anything(), end_station_id: expect.anything(), dispatch_odometer: '', bz_type: 0, bz_text: '' },
  })

  // Back on the list, with all states again, another trip is written over.
  await css('article [aria-label="菜单"]')
  await tap('单趟修改')
  await sees('班次编辑')
  await gone('合计')
  await fillTrip('78')
  await tap('确认')
  await sees('修改成功！')
  expect(last('modify_dispatch_info')).toEqual({ ...last('add_dispatch_info'), id: expect.stringMatching(/^\d+$/), task_id: '78' })

  // The new one is among those of its line.
  await gone('班次编辑')
  fromHost('clickBack')
  await sees('计划班次')
  await expect.poll(() => sent('get_dispatch_info').length).toBe(2)
  await gone('请稍后')
  await tap('上行')
  await expect.poll(total).toBe(all + 1)
})

test('drivers and stations stay when an earlier question for them ends without any', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  const ends: (() => void)[] = []
  const hangs = () => new Promise((resolve) => void ends.push(() => resolve({ result: '500' })))
  for (const name of ['get_driver_info_for_app', 'get_station_info_for_app']) vi.spyOn(commandAnswers, name).mockImplementationOnce(hangs)
  await openApp('/add-shift', { person: 'zhang', host })
  await choose('线路', '1路')
  await expect.poll(() => ends.length).toBe(2)
  vi.advanceTimersByTime(10_000)
  await choose('司机', '刘洋', '终点站点')
  await sees('东客站上行')
  for (const end of ends) end()
  await new Promise((resolve) => setTimeout(resolve, 100))
  await choose('东客站上行', '司机', '刘洋')
})

test('a dispatcher of lines sees them in groups as the settings say, and their trips by several states', async () => {
  // The phone app doesn't know the latest lines.
  const native_getLineTree = { content: { result: '200', items: { id: 1, name: '清江公交公司' } } }
  await openApp('/shift-management', { person: 'zhang', host: { ...host, native_getLineTree }, edition: 'manager' })
  await pick('2路', '1路')
  await sees('2路、1路 2路 北门停车场 上行 2路 开发区管委会 下行 1路 火车站')

  await choose('设置', '任务号分离', '上下行分离', '保存', '确定')
  await sees('线路名称: 2路 任务号: 1 任务号: 2 任务号: 3')
  await gone('显示设置')

  // Another day counts when it is looked up, not before.
  await tap(today)
  await choose('上个月')
  document.querySelectorAll<HTMLElement>('.days button')[0]?.click()
  await choose('确定')
  await css('.van-cell')
  await sees('司机:')
  expect(last('get_dispatch_info')).toMatchObject({ begin_time: today })
  const all = total()
  await filterBy('早发', '晚发')
  await expect.poll(total).toBeLessThan(all)
  const both = total()
  await filterBy('早发')
  await expect.poll(total).toBeLessThan(both)

  await css(BAR_MENU)
  await choose('时刻表')
  await sees('时刻表 线路 2路 任务号: 1')
  await gone('合计')
  await tap('任务号:')
  await sees('时刻表 线路 2路 开发区管委会 00:30')
})

test('trips of an earlier choice never come under a later one', async () => {
  await openApp('/shift-management', { person: 'zhang', host })
  await pick('1路')
  await sees('1路 火车站')
  troubles.push({ name: 'get_dispatch_info', kind: 'late', value: 1200, times: 1 })
  await tap('查询')
  await pick('1路', '2路')
  await sees('2路 北门停车场')
  await new Promise((resolve) => setTimeout(resolve, 1300))
  expect(screenText()).not.toContain('1路 火车站')

  troubles.push({ name: 'get_dispatch_info', kind: 'lost' })
  await pick('1路')
  await gone('2路 北门停车场')
  expect(document.querySelector('main > .van-loading')).toBeTruthy()
})

test('recalculates one trip or all of the group, once the user is sure', async () => {
  await openApp('/shift-management', { person: 'zhang', host })
  await pick('1路')
  await tap('上行')
  await sees('车牌号:')
  await css('article [aria-label="菜单"]')
  await choose('系统重算', '取消')
  expect(sent('sys_recalculation')).toEqual([])
  await css('article [aria-label="菜单"]')
  await choose('系统重算', '确定')
  await sees('操作成功！')
  expect(String(last('sys_recalculation').id)).toMatch(/^\d+$/)
  await expect.poll(() => sent('get_dispatch_info_erp').length).toBe(2)
  troubles.push({ name: 'sys_recalculation', kind: 'refused', text: '正在重算' })
  await css(BAR_MENU)
  await choose('系统重算', '确定')
  await sees('正在重算')
  expect(String(last('sys_recalculation').id).split(',')).toHaveLength(total())
})

test.each([
  ['dispatch', '/shift-management', 'get_dispatch_info', '车辆详情信息'],
  ['manager', '/driver_shift-management', 'get_dispatch_info', '车辆详情信息'],
  ['enterprise', '/driver_shift-management', 'get_dispatch_info_erp', '车辆班次详情信息'],
] as const)('a driver finds the own trips in the %s edition', async (edition, path, command, title) => {
  // The phone app is told the same thing once in so many milliseconds.
  await new Promise((resolve) => setTimeout(resolve, 400))
  await openApp(path, { edition, person: 'liu', host })
  await sees('1路 火车站 上行')
  await tap('下行')
  await sees('司机: 刘洋')
  expect(last(command)).not.toHaveProperty('type')
  await css('[aria-label="菜单"]')
  await choose('轨迹查看')
  const track = JSON.stringify({ title: '轨迹', parameter: { id: vehicleId(1), vehicle_code: '赣C·01001D' } })
  await expect.poll(() => hostCalls.map(({ data }) => data)).toContain(track)
  await tap('司机:')
  await sees(`${title} 线路:1路 车牌号:赣C·01001D 任务号`)
  fromHost('clickBack')
  await sees('合计')
})

test('without a driver nobody’s trips are asked for', async () => {
  await openApp('/shift-management', { edition: 'dispatch', person: 'wang', host })
  await sees('请以司机身份登录')
  await tap('查询')
  await expect.poll(() => screenText().match(/请以司机身份登录/g)).toHaveLength(2)
  expect([...sent('get_driver_vehicle'), ...sent('get_dispatch_info')]).toEqual([])

  // A refusal stays to be read: nobody takes it for a day off.
  const refusal = { name: 'get_driver_vehicle', kind: 'refused', text: '服务维护中' } as const
  await openApp('/shift-management', { edition: 'dispatch', person: 'liu', host, troubles: [refusal] })
  await expect.poll(() => screenText().match(/服务维护中/g)).toHaveLength(2)
})
