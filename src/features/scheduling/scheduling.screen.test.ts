import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { troubles } from '../../../stand-ins/answers'
import { lines, vehicleId } from '../../../stand-ins/company/lines'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { commandAnswers } from '../../../stand-ins/dispatch/index'
import { choose } from '../../../tests/screens/choose'
import { closeApp, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { heldBack } from '../../../tests/screens/held-back'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 4, 20, 12) }))
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
  closeApp()
})

const host = phoneData
const LINE = lines[0]?.id
const today = '2024-05-20'
const gone = (text: string) => expect.poll(screenText).not.toContain(text)
const last = (name: string) => sent(name).at(-1) as Record<string, unknown>
const css = async (selector: string) => {
  await expect.poll(() => document.querySelector(selector)).toBeTruthy()
  document.querySelector<HTMLElement>(selector)?.click()
}
const barMenu = () => css('.van-nav-bar [aria-label="菜单"]')
const cardMenu = () => css('article [aria-label="菜单"]')
async function pickLine(name: string, company = '第一分公司') {
  await tap('选择线路')
  await choose(company, name)
  await gone('点击搜索线路')
}
const duty = (day: string) => ({ line_id: LINE, begin_time: `${day} 00:00:00`, end_time: `${day} 23:59:59` })

test('a dispatcher plans a day: changes, deletes and adds duties, and the driver finds the own one', async () => {
  await openApp('/SchedulingManage', { person: 'zhang', host })
  await sees('请选择线路')
  await tap('请选择任务模版')
  await sees('请先选择线路')
  // Nobody's duties are asked for.
  await tap('查询')
  await pickLine('1路')
  await sees('任务模版:平日 合计 6 车牌号:赣C·01001D')
  await sees('火车站 首班时间:')
  expect(sent('get_vehicle_day_dispatch')).toEqual([{ line_id: LINE, departurekind_id: 1, begin_time: today, end_time: today }])

  // Another shift for the same vehicle and driver is no clash with what it replaces; another's task is one.
  await cardMenu()
  await choose('编辑')
  await holds('司机', '刘洋')
  // A large timetable would make the address too long.
  expect(location.hash).not.toContain('departureTimeTaskDetailModels')
  await choose('任务号', '2', '确认')
  await tap('保存')
  await sees('任务号，班次类型有重复')
  await choose('任务号', '1', '确认', '班次类型', '下午', '确认')
  troubles.push({ name: 'save_line_scheme', kind: 'refused', text: '排班已锁定', times: 1 })
  await tap('保存')
  await sees('排班已锁定')
  await holds('班次类型', '下午')
  await tap('保存')
  await tap('保存')
  await sees('合计 6')
  await sees('班次状态: 下午')
  const pair = { i_vehicleId: vehicleId(1), i_driverId: 10000004 }
  expect(sent('save_line_scheme')).toHaveLength(2)
  expect(last('save_line_scheme')).toEqual({
    ...duty(today),
    delete_list: [pair],
    insert_list: [{ ...pair, i_lineid: LINE, i_taskId: 1, date: today, day_type: '3', templeteID: 1 }],
  })

  // Another day's duties come at once; what is deleted is that day's.
  await tap(today)
  await choose('28', '确定')
  await sees('2024-05-28')
  await sees('班次状态: 全天')
  await cardMenu()
  await choose('删除')
  await sees('删除成功')
  await sees('合计 5')
  expect(last('save_line_scheme')).toEqual({ ...duty('2024-05-28'), delete_list: [pair] })

  await barMenu()
  await choose('添加')
  await sees('添加排班')
  await holds('车牌号', '赣C·01001D')
  await holds('司机', '刘洋')
  // Saved after the dispatcher has gone back, it is in the list all the same.
  const store = heldBack(commandAnswers, 'save_line_scheme')
  await tap('保存')
  fromHost('clickBack')
  await sees('合计 5')
  store()
  await sees('保存成功')
  await sees('合计 6')
  expect(last('save_line_scheme')).not.toHaveProperty('delete_list')

  // Left open overnight, the list shows a day that is over.
  const saves = sent('save_line_scheme').length
  vi.setSystemTime(new Date(2024, 4, 29, 7))
  for (const change of ['编辑', '删除']) {
    await cardMenu()
    await choose(change)
    await sees('不可操作过去数据')
    await gone('不可操作过去数据')
  }
  await barMenu()
  await choose('添加')
  await sees('不可操作过去数据')
  expect(sent('save_line_scheme')).toHaveLength(saves)
  vi.setSystemTime(new Date(2024, 4, 20, 12))

  const refused = [{ name: 'get_driver_day_dispatch', kind: 'refused', times: 1 } as const]
  await openApp('/driver_SchedulingManage', { person: 'liu', host, edition: 'manager', troubles: refused })
  await tap('重新加载')
  await sees(`2024-04-19 至 ${today} 合计 32`)
  expect(last('get_driver_day_dispatch')).toEqual({ begin_time: '2024-04-19', end_time: today })
  await sees('火车站 首班时间:')
  expect(hostCalls.filter(({ name }) => name === 'native_GetLineData')).toHaveLength(32)
  await barMenu()
  await choose('设置', '自编号', '保存')
  await sees('保存成功')
  fromHost('clickBack')
  await sees('自编号:1001')
  expect(localStorage.getItem('DSSchedulingType')).toBe('{"sortingNo":0,"ShowCarNo":1}')
  // Days that nobody chose go with the time.
  vi.setSystemTime(new Date(2024, 4, 21, 7))
  await tap('查询')
  await sees('2024-04-20 至 2024-05-21 合计 32')
  fromHost('clickBack')
  expect(hostCalls.at(-1)?.name).toBe('native_goBack')
})

test('the timetables of a line, and of the next one', async () => {
  await openApp('/SchedulingManage', { person: 'zhang', host, edition: 'manager' })
  await pickLine('1路')
  await sees('合计 6')
  await tap(today)
  await choose('下个月')
  await choose('9', '确定')
  await sees('2024-6-9')
  await expect.poll(() => last('get_vehicle_day_dispatch')).toMatchObject({ begin_time: '2024-6-9', end_time: '2024-6-9' })

  await barMenu()
  await choose('时刻表')
  await gone('合计')
  await tap('任务号:2')
  await sees('时刻表 线路 1路 ')
  await sees('东客站 0')
  fromHost('clickBack')
  await sees('任务号:6')
  await tap('选择任务模版')
  await choose('临时')
  await sees('临时 线路 1路 暂无数据')
  fromHost('clickBack')
  await sees('2024-6-9')
  await pickLine('18路', '第二分公司')
  await sees('合计 6')
  await barMenu()
  await choose('时刻表')
  await sees('平日 线路 18路 任务号:1')
})

test('the duties of a day that come late cover no timetable that was opened meanwhile', async () => {
  await openApp('/SchedulingManage', { person: 'zhang', host })
  const templates = heldBack(commandAnswers, 'get_departure_time_kind')
  const duties = heldBack(commandAnswers, 'get_vehicle_day_dispatch')
  await pickLine('1路')
  await barMenu()
  await choose('时刻表')
  await sees('线路 1路')
  templates()
  await sees('任务号:1')
  await expect.poll(() => sent('get_vehicle_day_dispatch')).toHaveLength(1)
  expect(screenText()).not.toContain('请稍后')
  duties()
  fromHost('clickBack')
  await sees('合计 6')
})

test('what comes late for one line never stands under another', async () => {
  await openApp('/SchedulingManage', { person: 'zhang', host })
  troubles.push({ name: 'get_vehicle_day_dispatch', kind: 'late', value: 1200, times: 1 })
  await pickLine('1路')
  await pickLine('2路')
  await sees('2路')
  await sees('北门停车场 首班时间:')
  await new Promise((resolve) => setTimeout(resolve, 1300))
  expect(screenText()).not.toContain('赣C·01001D')

  // Without its templates nothing of the line before can be changed; asked again, they come.
  troubles.push({ name: 'get_departure_time_kind', kind: 'refused', text: '服务维护中', times: 1 })
  await pickLine('1路')
  await sees('合计 0 暂无数据 服务维护中')
  await barMenu()
  await choose('添加')
  await sees('该任务模版下没有发车时间，无法进行新增操作')
  await tap('重新加载')
  await sees('合计 6')

  // Entries found without a template can't be edited; a tap on what is missing asks for it again.
  troubles.push({ name: 'get_departure_time_kind', kind: 'refused', text: '服务维护中', times: 1 })
  await pickLine('2路')
  await sees('请选择任务模版 合计 0 暂无数据 服务维护中')
  await tap('查询')
  await sees('合计 6')
  await cardMenu()
  await choose('编辑')
  await expect.poll(() => screenText().match(/请选择任务模版/g)).toHaveLength(2)
  await css('.kind')
  await sees('任务模版:平日 合计 6')
})

/** The next answer gets lost on its way, whatever the service has done. */
function lose(name: string) {
  const answer = commandAnswers[name]
  vi.spyOn(commandAnswers, name).mockImplementationOnce((ask) => {
    answer?.(ask)
    throw new TypeError('no network')
  })
}

test('no duty is planned twice, however slow the service and the dispatcher’s network are', async () => {
  await openApp('/SchedulingManage', { person: 'zhang', host, edition: 'manager' })
  const read = heldBack(commandAnswers, 'get_vehicle_day_dispatch')
  await pickLine('1路')
  await sees('任务模版:平日')
  await barMenu()
  await choose('添加')
  read()
  await sees('合计 6')
  expect(location.hash).toContain('/SchedulingManage')

  // A timetable that hangs keeps nobody from the duties that have come.
  troubles.push({ name: 'get_departure_time_detail', kind: 'lost', times: 1 })
  await pickLine('18路', '第二分公司')
  await sees('合计 6')
  await cardMenu()
  await choose('编辑')
  await sees('编辑排班')
  fromHost('clickBack')
  await sees('合计 6')

  // Without the day's duties, and the timetable's tasks, nothing can be compared or chosen: both are asked for again.
  lose('get_vehicle_day_dispatch')
  lose('get_departure_time_detail')
  await pickLine('2路')
  await sees('暂无数据 网络异常,请稍后重试')
  await barMenu()
  await choose('添加')
  await sees('添加排班')
  await holds('任务号', '1')
  await tap('保存')
  await sees('任务号，班次类型有重复')

  await choose('班次类型', '下午', '确认')
  lose('save_line_scheme')
  await tap('保存')
  await sees('网络异常')
  await gone('网络异常')
  await tap('保存')
  await sees('已有重复车辆司机排班')
  expect(sent('save_line_scheme')).toHaveLength(1)
})

test('a duty stored without a task, of a kind that nobody can choose, keeps both when its driver changes', async () => {
  const pair = { i_vehicleId: vehicleId(1), i_driverId: 10000004 }
  const data = { ...pair, id: 7, vehicle_name: '赣C·01001D', name: '刘洋', taskid: null, day_type: null, day_type_text: '夜班' }
  const departuretimeList = { departureTimeTaskModels: [{ task_id: 1 }] }
  const given = { title: '编辑排班', line_id: LINE, data, departuretimeList, BusList: [data], ModelId: 1, startTime: today }
  await openApp('/SchedulingEdit', { person: 'zhang', host, query: { data: JSON.stringify(given) } })
  vi.advanceTimersByTime(1) // What was drawn in the same millisecond hears no tap.
  await choose('司机', '宋涛')
  await tap('保存')
  await expect.poll(() => last('save_line_scheme')?.insert_list).toMatchObject([{ i_taskId: null, day_type: null }])
})

test('a duty whose save was slow is known in the editor that was opened since', async () => {
  await openApp('/SchedulingManage', { person: 'zhang', host })
  await pickLine('1路')
  await sees('合计 6')
  await cardMenu()
  await choose('删除')
  await sees('合计 5')
  const add = async () => {
    await barMenu()
    await choose('添加')
    await sees('添加排班')
    await holds('车牌号', '赣C·01001D')
    await holds('司机', '刘洋')
  }
  await add()
  const store = heldBack(commandAnswers, 'save_line_scheme')
  await tap('保存')
  fromHost('clickBack')
  await gone('添加排班')
  await add()
  store()
  await sees('保存成功')
  await tap('保存')
  await sees('已有重复车辆司机排班')
})
