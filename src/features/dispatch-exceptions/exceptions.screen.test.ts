import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DispatchCommandClient } from '@/clients/dispatch/dispatch'
import { troubles } from '../../../stand-ins/answers'
import { lines, vehicleId } from '../../../stand-ins/company/lines'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { commandAnswers } from '../../../stand-ins/dispatch/index'
import { choose } from '../../../tests/screens/choose'
import { closeApp, fill, find, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { heldBack } from '../../../tests/screens/held-back'

// By then some trips have left too early and some too late.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 5, 7, 8, 20) }))
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
  closeApp()
})

const host = phoneData
const line_id = String(lines[0]?.id)
const last = (name: string) => sent(name).at(-1) as Record<string, unknown>
const gone = (text: string) => expect.poll(screenText).not.toContain(text)
/** Counts the answers about the types of remarks, of which nothing shows: without them an alarm's remark has none. */
function remarkTypes() {
  const { mock } = vi.spyOn(DispatchCommandClient, 'get_lack_type')
  return (count: number) => expect.poll(() => mock.settledResults.filter(({ type }) => type === 'fulfilled')).toHaveLength(count)
}
const css = async (selector: string) => {
  await expect.poll(() => document.querySelector(selector)).toBeTruthy()
  document.querySelector<HTMLElement>(selector)?.click()
}
/** Opens the menu of the title bar, once the screen before has slid out. */
async function barMenu(...taps: string[]) {
  const dots = () => document.querySelector<HTMLElement>('.van-nav-bar [aria-label="菜单"]')
  await expect.poll(() => dots() && document.querySelectorAll('.screen').length).toBe(1)
  vi.advanceTimersByTime(1) // What was drawn in the same millisecond hears no tap.
  dots()?.click()
  await choose(...taps)
}

/** The card of the first exception that says this. */
const card = (text: string) => [...document.querySelectorAll('article')].find((one) => one.textContent?.includes(text))
async function act(type: string, ...taps: string[]) {
  await sees(type)
  await expect.poll(() => card(type)).toBeTruthy()
  vi.advanceTimersByTime(1)
  card(type)?.querySelector<HTMLElement>('[aria-label="菜单"]')?.click()
  await choose(...taps)
}
async function openTab(name: string) {
  await barMenu(name)
  await sees(`${name} ${name}`)
}

test('a dispatcher narrows the exceptional trips, judges one and stops it', async () => {
  await openApp('/abnormal-shift', { person: 'zhang', host, query: { line_id } })
  await sees('晚发')
  const query = { line_list: line_id, begin_time: '2024-06-07 00:00:00', end_time: '2024-06-07 23:59:59' }
  expect(last('get_error_scheduling')).toEqual(query)
  const all = document.querySelectorAll('article').length
  await choose('筛选', '早发')
  await gone('晚发')
  expect(document.querySelectorAll('article').length).toBeLessThan(all)
  await sees(`异常班次 ${all}`)

  await tap('早发')
  await sees('停班操作')
  troubles.push({ name: 'update_error_state', kind: 'refused', text: '已被他人处理', times: 1 })
  await tap('是')
  await sees('已被他人处理')
  await expect.poll(() => document.querySelector('[role=radio][aria-checked=true]')?.textContent).toContain('否')

  await choose('停班操作', '停本趟', '取消', '停班操作', '确认')
  await sees('已停班1个班次')
  expect(last('stop_work')).toMatchObject({ type: 0, dispatch_id: expect.stringMatching(/^T/) })
  await sees(`异常班次 ${all - 1}`)
  expect(last('update_handle_state')).toEqual({ id: last('stop_work').dispatch_id })

  // Stopped after the dispatcher has gone back, the next one leaves the list all the same.
  await gone('停班操作')
  await tap('早发')
  await sees('停班操作')
  const stop = heldBack(commandAnswers, 'stop_work')
  await choose('停班操作', '停本趟', '确认')
  fromHost('clickBack')
  await sees(`异常班次 ${all - 1}`)
  stop()
  await sees(`异常班次 ${all - 2}`)
})

test('while the phone app names nobody to call, the alarm stays open', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], shouldAdvanceTime: true, now: new Date(2024, 5, 7, 8, 20) })
  const silent = { ...host, native_getAllDriver: () => undefined }
  await openApp('/abnormal-shift', { person: 'zhang', host: silent, query: { line_id } })
  await openTab('异常报警')
  await act('请求通话', '查看驾驶员信息')
  await expect.poll(() => hostCalls.some(({ name, data }) => name === 'native_getAllDriver' && data)).toBe(true)
  vi.advanceTimersByTime(10_000)
  await sees('网络异常')
  expect(sent('update_alarm_state')).toEqual([])
})

test('each alarm is settled in its own way', async () => {
  const once = { kind: 'refused', times: 1 } as const
  const refusals = [
    { name: 'get_lack_type', ...once },
    { name: 'get_stop_work_info', ...once },
  ]
  const answers = remarkTypes()
  // The phone app alone knows whom to call, and may take its time.
  const native_getAllDriver = (id: unknown) =>
    new Promise((resolve) => setTimeout(() => resolve(phoneData.native_getAllDriver?.(id as never)), 2500))
  await openApp('/abnormal-shift', { person: 'zhang', host: { ...host, native_getAllDriver }, query: { line_id }, troubles: refusals })
  await answers(1)
  await openTab('异常报警')
  await answers(2)

  await act('纠纷', '批量停班')
  await tap('重新加载')
  await sees('班次号:')
  const trips = [...document.querySelectorAll<HTMLElement>('[role=checkbox]')]
  for (const trip of [trips[2], trips[1]]) {
    trip?.click()
    await expect.poll(() => trip?.getAttribute('aria-checked')).toBe('true')
  }
  troubles.push({ name: 'stop_work_batch', kind: 'refused', text: '班次已发车', times: 1 })
  await tap('确认')
  await sees('班次已发车')
  expect(sent('update_alarm_state')).toEqual([])
  await choose('确认')
  await sees('成功')
  const [first, second] = String(last('stop_work_batch').dispatch_ids).split(',').map(Number)
  expect(second).toBe(Number(first) + 1)
  expect(last('update_alarm_bz')).toMatchObject({ bz: '', i_bz_type: 1 })
  expect(last('update_alarm_state')).toMatchObject({ txt: '', type: 1 })
  await gone('纠纷')

  // Whom the answer didn't reach still waits for one.
  troubles.push({ name: 'send_vehicle_sms', kind: 'refused', text: '终端离线', times: 1 })
  await act('放空', '允许')
  await choose('确定')
  await sees('终端离线')
  expect(last('update_alarm_state').txt).toBe('')
  // Whom it may have reached gets it again only when the dispatcher says so.
  troubles.push({ name: 'send_vehicle_sms', kind: 'broken', times: 1 })
  await act('放空', '允许')
  await choose('确定')
  await sees('网络异常')
  // Whom it did reach reads it once, though the alarm is settled at the next try.
  troubles.push({ name: 'update_alarm_state', kind: 'refused', text: '报警处理中', times: 1 })
  await act('放空', '允许')
  await tap('确定')
  await sees('司机可能已经收到')
  await choose('确认')
  await sees('报警处理中')
  await act('放空', '不允许')
  await sees('是否不允许放空?')
  await choose('确定')
  await expect.poll(() => last('update_alarm_state').txt).toBe('不允许')
  expect(last('update_alarm_bz')).toMatchObject({ bz: '不允许放空', i_bz_type: 0 })
  expect(last('send_vehicle_sms').content).toContain('放空')
  expect(sent('send_vehicle_sms')).toHaveLength(3)
  await gone('放空')

  await act('请求通话', '查看驾驶员信息')
  await sees('驾驶员姓名:')
  await choose('拨打电话')
  await expect.poll(() => hostCalls.find(({ name }) => name === 'native_linkToPhone')?.data).toMatch(/^138/)
  await gone('请求通话')

  // A type that the screens don't know yet can be settled as well.
  await act('乘客求助', '忽略', '确定')
  await expect.poll(() => last('update_alarm_state')).toMatchObject({ txt: '忽略', type: 0 })

  // A menu that is open while the list moves up would act on the next alarm.
  const menuOf = (at: number) => document.querySelectorAll<HTMLElement>('article [aria-label="菜单"]')[at]
  await gone('乘客求助')
  await gone('成功')
  menuOf(0)?.click()
  const list = heldBack(commandAnswers, 'get_error_alarm')
  await choose('忽略', '确定')
  await sees('成功')
  vi.advanceTimersByTime(1)
  menuOf(1)?.click()
  await sees('忽略')
  list()
  await gone('忽略')
})

test('a refused list says so, and leaves the others alone', async () => {
  const refusal = { name: 'get_error_alarm', kind: 'refused', text: '没有该线路的权限' } as const
  await openApp('/abnormal-shift', { person: 'zhang', host, query: { line_id }, troubles: [refusal] })
  await openTab('异常报警')
  await sees('暂无数据 没有该线路的权限')
  // On a quiet day the service has other words for a good answer.
  vi.spyOn(commandAnswers, 'get_error_person').mockReturnValue({ describle: '未查询到异常', items: [] })
  await openTab('异常人员')
  await sees('异常人员 0 暂无数据')
  expect(screenText()).not.toContain('重新加载')
  await openTab('异常设备')
  await sees('当前车辆状态')
  troubles.splice(0, 1, { name: 'update_error_repair', kind: 'broken', times: 1 })
  await act('当前车辆状态', '报修', '确定')
  await sees('网络异常')
  await act('当前车辆状态', '报修')
  await tap('确定')
  await sees('没有收到结果')
  expect(sent('update_error_repair')).toHaveLength(1)
  await choose('确认')
  await sees('报修成功')
  await sees('处理状态更新成功!')
  expect(last('update_handle_state').id).toMatch(/^D/)

  // A settled alarm doesn't stand there to be settled again, whatever becomes of the list; nor does that hide the outcome.
  await openTab('异常报警')
  await act('包车', '忽略')
  troubles.push({ name: 'get_error_alarm', kind: 'broken', times: 1 })
  await choose('确定')
  await gone('包车')
  expect(screenText()).toContain('成功')
  await tap('重新加载')
  await sees('异常类型')
})

test('an alarm’s vehicle is replaced once, whatever becomes of the alarm', async () => {
  const answers = remarkTypes()
  await openApp('/abnormal-shift', { person: 'zhang', host, query: { line_id } })
  await openTab('异常报警')
  await answers(1)
  // What the user picks before the trip has come stays.
  troubles.push({ name: 'get_dispatch_info', kind: 'late', value: 700, times: 1 })
  await act('故障', '更换车辆')
  await sees('原车辆:')
  await choose('选择司机', '刘洋')
  await choose('新车辆', '赣C·01105D')
  await expect.poll(() => document.querySelector<HTMLInputElement>('[placeholder=点击选择时间]')?.value).toMatch(/^2024/)
  // "取消" brings back the trip's own vehicle and driver, once they have come.
  const lookUps = sent('get_dispatch_info').length
  troubles.push({ name: 'get_dispatch_info', kind: 'refused', times: 1 })
  await tap('取消')
  await expect.poll(() => sent('get_dispatch_info').length).toBe(lookUps + 1)
  await holds('新车辆', '赣C·01105D')
  await tap('取消')
  await holds('新车辆', /原车辆:(\S+)/.exec(screenText())?.[1] ?? '')
  await choose('选择司机', '刘洋')
  await choose('新车辆', '赣C·01105D')
  troubles.push({ name: 'update_alarm_state', kind: 'refused', text: '报警已关闭', times: 1 })
  await tap('确认')
  await sees('报警已关闭')
  expect(last('replace_vehicle')).toMatchObject({ line_id, new_vehicle_id: vehicleId(11), i_driver_id: 10000004, bz: '' })
  expect(last('update_alarm_bz')).toMatchObject({ i_bz_type: '2' })
  await tap('确认')
  await sees('异常报警 异常报警')
  expect(sent('replace_vehicle')).toHaveLength(1)
  expect(sent('update_alarm_state')).toHaveLength(2)
})

/** An answer of the service with a single record, of which most fields are null. Here its words alone say that it is good. */
const answerWith = (name: string, item: object) =>
  vi
    .spyOn(commandAnswers, name)
    .mockReturnValue({ result: undefined, describle: '查询成功', items: [{ line_name: null, vehicle_code: null, ...item }] })

test('what the service leaves out is neither read out nor sent', async () => {
  const alarm = { e_id: 'A1', i_id: '1', line_id, vehicle_id: vehicleId(1) }
  const alarms = answerWith('get_error_alarm', {
    ...alarm,
    error_type: '请求排班',
    next_departure_time: null,
    next_departure_arrive_time: null,
  })
  const driver = { driver_name: '刘洋', work_id: null, phone: null }
  await openApp('/abnormal-shift', { person: 'zhang', host: { ...host, native_getAllDriver: driver }, query: { line_id } })
  await openTab('异常报警')
  await act('请求排班', '发送短信')
  expect(screenText()).not.toContain('null')
  await choose('确定')
  await expect.poll(() => last('send_vehicle_sms')?.content).toBe('下一班规定发车时间： 下一班规定到达时间：')
  // Until an alarm is settled the screen is covered, and nobody can act on the next one.
  await gone('加载中')

  alarms.mockReturnValue({ describle: '查询成功', items: [{ ...alarm, error_type: '请求通话' }] })
  await openTab('异常报警')
  await act('请求通话', '查看驾驶员信息')
  await sees('驾驶员姓名:刘洋 工号:0 手机号:0')
  await choose('拨打电话')
  await expect.poll(() => hostCalls.find(({ name }) => name === 'native_linkToPhone')?.data).toBe('0')
  await gone('加载中')

  alarms.mockReturnValue({ describle: '查询成功', items: [{ ...alarm, vehicle_id: null, error_type: '放空' }] })
  await openTab('异常报警')
  await act('放空', '允许')
  await sees('暂无数据')
  expect(sent('send_vehicle_sms')).toHaveLength(1)

  // A vehicle without a line still has its track.
  answerWith('get_error_equipment', { e_id: 'D1', line_id: null, vehicle_id: vehicleId(1), anomaly_gen_time: '2024-06-07 08:00:00' })
  await openTab('异常设备')
  await act('当前车辆状态', '轨迹查询')
  await expect.poll(() => hostCalls.at(-1)?.data).toContain('"startTime":"2024-06-07 07:55:00"')
})

test('a driver whose next trip has changed hears of it, though an earlier message has reached him', async () => {
  const alarm = { e_id: 'A1', i_id: '1', line_id, vehicle_id: vehicleId(1), error_type: '请求排班', next_departure_time: '09:00' }
  const alarms = answerWith('get_error_alarm', alarm)
  await openApp('/abnormal-shift', { person: 'zhang', host, query: { line_id } })
  await openTab('异常报警')
  troubles.push({ name: 'update_alarm_state', kind: 'refused', text: '报警处理中', times: 1 })
  await act('请求排班', '发送短信', '确定')
  await sees('报警处理中')
  alarms.mockReturnValue({ describle: '查询成功', items: [{ ...alarm, next_departure_time: '10:00', do_state: '已调整' }] })
  await openTab('异常报警')
  await act('已调整', '发送短信', '确定')
  await sees('成功')
  expect(last('send_vehicle_sms').content).toContain('10:00')
})

test.each(['/change-vehicle', '/change-vehicle1'])('%s orders no vehicle about without knowing which one is replaced', async (path) => {
  await openApp(path, { person: 'zhang', host, query: { type: 2 } })
  await tap('确认')
  await sees('暂无数据')
  expect(sent('replace_vehicle')).toEqual([])
})

test('an exceptional trip without a record offers nothing to do, one without a vehicle stops nobody', async () => {
  await openApp('/abnormal-shift-details', { person: 'zhang', host })
  await sees('异常产生时间')
  expect(screenText()).not.toMatch(/是否违规|停班操作/)

  const details = { e_id: 'T1', is_violation: 1, vehicle_id: null, vehicle_code: null, departure_time: '2024-06-07 08:00:00' }
  await openApp('/abnormal-shift-details', { person: 'zhang', host, query: { details: JSON.stringify(details) } })
  await sees('线路: 车牌号: 当前状态')
  expect(document.querySelector('[role=radio][aria-checked=true]')?.textContent).toContain('是')
  await tap('停班操作')
  await sees('暂无数据')
  expect(screenText()).not.toContain('停全天')
})

test('what a dispatcher has made of a trip still stands when they come back to it', async () => {
  await openApp('/abnormal-shift', { person: 'zhang', host, query: { line_id } })
  const judged = () => document.querySelector('[role=radio][aria-checked=true]')?.textContent
  await tap('早发')
  await tap('是')
  await gone('停班操作')
  await tap('早发')
  await expect.poll(judged).toContain('是')
  await tap('否')
  await expect.poll(() => history.state.is_violation).toBe('0')
  await tap('更改车辆')
  await sees('选择司机')
  await gone('停班操作')
  fromHost('clickBack')
  await sees('停班操作')
  expect(judged()).toContain('否')
})

test('a trip is corrected while its messages are read, and the next one begins afresh', async () => {
  await openApp('/abnormal-shift', { person: 'zhang', host, query: { line_id } })
  await tap('晚发')
  await tap('修改班次')
  await sees('车辆信息')
  await expect.poll(() => find('确认')?.closest('button')?.disabled).toBe(false)
  await fill('任务号', '77')
  await barMenu('过站明细')
  await sees('进站时间')
  await barMenu('变更日志')
  await sees('暂无数据')
  await barMenu('班次编辑')
  await gone('变更日志')
  await holds('任务号', '77')
  troubles.push({ name: 'modify_dispatch_info', kind: 'refused', text: '班次已锁定', times: 1 })
  await tap('确认')
  await sees('班次已锁定')
  await tap('确认')
  await tap('确认')
  await sees('修改成功！')
  const { id } = last('modify_dispatch_info')
  expect(last('modify_dispatch_info')).toMatchObject({ task_id: '77', start_station_id: 0, end_station_id: 0, bz_type: 0 })
  expect(sent('modify_dispatch_info')).toHaveLength(2)
  await expect.poll(() => last('update_handle_state')).toEqual({ id: `T${id}` })

  await gone('班次编辑')
  await sees('异常班次 异常班次')
  await tap('晚发')
  await tap('修改班次')
  await sees('车辆信息')
  await expect.poll(() => String(last('get_dispatch_info').dispatch_list)).not.toBe(id)
  await expect.poll(() => find('确认')?.closest('button')?.disabled).toBe(false)
  expect(document.querySelector<HTMLInputElement>('input[placeholder="输入任务号"]')?.value).not.toBe('77')
})

test.each(['enterprise', 'manager', 'dispatch'] as const)('a trip that our forms would never make stays as it is (%s)', async (edition) => {
  const stored = { i_Taskid: '加1-2', AOdometer: '12.50公里', ATimeSD: '2020/6/7 8:00', DriverId: null }
  vi.spyOn(commandAnswers, 'get_dispatch_info').mockReturnValue({ items: [{ AId: 5, LineId: line_id, ...stored }] })
  await openApp('/change-shift', { edition, person: 'zhang', host, query: { id: 5 } })
  await holds('任务号', stored.i_Taskid)
  await fill('备注:', '顶班')
  await tap('确认')
  const kept = { task_id: '加1-2', dispatch_odometer: '12.50公里', dispatch_start_time: '2020/6/7 8:00', driver_id: null }
  await expect.poll(() => last('modify_dispatch_info')).toMatchObject({ ...kept, bz_text: '顶班' })
})

test('a trip that comes late never takes the place of the one opened since', async () => {
  await openApp('/abnormal-shift', { person: 'zhang', host, query: { line_id } })
  await tap('晚发')
  await sees('修改班次')
  const { dispatch_list: first } = last('get_dispatch_info')
  troubles.push({ name: 'get_dispatch_info', kind: 'late', value: 1500, times: 1 })
  await tap('修改班次')
  await sees('车辆信息')
  fromHost('clickBack')
  await gone('车辆信息')
  fromHost('clickBack')
  await gone('处理状态')
  await tap('早发')
  await tap('修改班次')
  await expect.poll(() => find('确认')?.closest('button')?.disabled).toBe(false)
  expect(last('get_dispatch_info').dispatch_list).not.toBe(first)
  await new Promise((resolve) => setTimeout(resolve, 1500))
  await barMenu('变更日志')
  await expect.poll(() => last('get_dispatch_record_modify')?.id).toBe(Number(last('get_dispatch_info').dispatch_list))
})

test('the phone app opens the trips of a vehicle; others are chosen, at most ten', async () => {
  const query = { vehicle_id: String(vehicleId(1)), vehicle_code: '赣C·01001D' }
  await openApp('/flight-information', { edition: 'manager', person: 'zhang', host, query })
  await sees('赣C·01001D 2024-06-07 00:00:00')
  await sees('驾驶员：')
  expect(last('get_dispatch_info').vehicle_list).toBe(String(vehicleId(1)))
  // Whoever looks into the picker and chooses nothing changes nothing.
  await choose('选择车辆', '确认')
  await barMenu('未执行班次')
  await gone('准时')
  await sees('待发')

  await tap('选择车辆')
  await tap('第一分公司')
  await css('[role=checkbox][aria-label^="1路"]')
  await css('[role=checkbox][aria-label^="2路"]')
  await tap('确认')
  await sees('选择车辆请小于10辆')
  await choose('确定')
  await css('[role=checkbox][aria-label^="2路"]')
  troubles.push({ name: 'get_dispatch_info', kind: 'refused', text: '查询超时', times: 1 })
  await tap('确认')
  await sees('等6辆车')
  await sees('暂无数据 查询超时')
  await tap('查询')
  await sees('准时')
  // Any place on a trip opens it.
  await tap('驾驶员：')
  await sees('班次详情 线路：1路')
  fromHost('clickBack')
  await sees('等6辆车')
  expect(sent('get_dispatch_info')).toHaveLength(3)
})
