import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { runtimeConfig } from '@/clients/runtime-config'
import { HttpError, Refusal, type Trouble, troubles } from '../../../stand-ins/answers'
import { clockIn, clockRecords } from '../../../stand-ins/company/clock-records'
import { people } from '../../../stand-ins/company/people'
import { servers } from '../../../stand-ins/company/servers'
import { commandAnswers } from '../../../stand-ins/dispatch'
import { loginContext } from '../../../stand-ins/erp/account'
import { choose } from '../../../tests/screens/choose'
import { find, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { heldBack, readAhead } from '../../../tests/screens/held-back'

// Set before the stand-ins load: what there is to clock follows from the moment at which they begin.
const { morning } = vi.hoisted(() => {
  const morning = new Date(2024, 5, 12, 8)
  vi.useFakeTimers({ toFake: ['Date'], now: morning })
  return { morning }
})
beforeEach(() => void vi.setSystemTime(morning))
afterAll(() => void vi.useRealTimers())

const LIU = 10000004
const today = () => clockRecords(Date.now(), Date.now(), LIU)
/** What the service says of today's duty from now on, one answer after the other, then what is true. */
function answerToday(...answers: (() => unknown)[]) {
  const spy = vi.spyOn(commandAnswers, 'get_driver_kq_detail')
  onTestFinished(() => void spy.mockRestore())
  for (const answer of answers) spy.mockImplementationOnce(answer)
}
const lostOnce = (): Trouble => ({ name: 'insert_driver_kq', kind: 'broken', times: 1 })
const told = (name: string) => hostCalls.filter((call) => call.name === name).length
/** Puts the phone this many metres north of the place where 刘洋 begins. */
function stand(metres: number) {
  const [duty] = today()
  fromHost('js_getGPS', `${Number(duty?.kq_lat) + metres / 111_320},${duty?.kq_lng}`)
}

test('out of range nobody clocks in for a manager; overnight the next duty takes the old one’s place', async () => {
  await openApp('/workCheck', { edition: 'manager', person: 'liu', troubles: [lostOnce()] })
  await sees('之前打卡')
  await tap('上班打卡')
  await sees('当前不在考勤范围内！')
  await tap('确认')
  stand(150)
  await sees('当前位置: 清江市')
  await tap('上班打卡')
  await sees('当前不在考勤范围内！')
  await tap('确认')

  const nextNight = () => {
    const night = new Date()
    night.setHours(26, 0, 0)
    vi.setSystemTime(night)
    const day = night.toLocaleDateString('sv')
    return expect.poll(() => sent('get_driver_kq_detail').at(-1)).toEqual({ begin_time: day, end_time: `${day} 23:59:59` })
  }
  await nextNight()
  expect(sent('insert_driver_kq')).toEqual([])
  stand(50)

  // Lost on its way: today's record says that it doesn't count.
  const clocks = () => {
    if (find('确认')) find('确认')?.click()
    else find('上班打卡')?.click()
    return screenText()
  }
  await expect.poll(clocks, { interval: 400 }).toContain('未查询到打卡记录')
  await expect.poll(clocks, { interval: 400 }).toContain('上班·正常')
  expect(sent('insert_driver_kq')).toHaveLength(2)
  expect(told('native_clockInComplete')).toBe(0)

  // Lost again, and what the record says is that of the day before.
  const before = today()
  await nextNight()
  await sees('之前打卡')
  // Where he stood yesterday says nothing about today.
  await tap('上班打卡')
  await sees('当前不在考勤范围内！')
  await tap('确认')
  stand(50)
  troubles.push(lostOnce())
  answerToday(() => ({ items: before }))
  await expect.poll(clocks, { interval: 400 }).toContain('未查询到打卡记录')
  expect(screenText()).not.toContain('上班打卡成功')
})

test('who has come to the stop and asks for the position anew is in range at once, not at the next look', async () => {
  vi.setSystemTime(new Date(2024, 5, 28, 2))
  await openApp('/workCheck', { edition: 'manager', person: 'liu' })
  await sees('之前打卡')
  stand(150)
  await sees('当前位置: 清江市')
  const isFar = () => !!document.querySelector('.is-far')
  expect(isFar()).toBe(true)
  await tap('重新定位')
  stand(50)
  // The next look comes after ten seconds.
  await expect.poll(isFar, { timeout: 8000 }).toBe(false)
})

test('a lost clock-in that has arrived all the same isn’t sent again: the next tap finds it', async () => {
  vi.setSystemTime(new Date(2024, 5, 20, 2))
  await openApp('/workCheck', { person: 'liu', troubles: [lostOnce()] })
  await sees('之前打卡')
  answerToday(
    () => {
      throw new HttpError(500)
    },
    () => ({ items: [] }),
  )
  const lookedUp = (times: number) => expect.poll(() => sent('get_driver_kq_detail')).toHaveLength(times)
  await tap('上班打卡')
  await sees('未查询到打卡记录')
  await lookedUp(2)
  // No record at all is no word that it hasn't arrived.
  await tap('上班打卡')
  await lookedUp(3)
  expect(told('native_clockInComplete')).toBe(0)
  clockIn(LIU)
  const clocks = () => {
    find('上班打卡')?.click()
    return screenText()
  }
  await expect.poll(clocks, { interval: 400 }).toContain('上班打卡成功')
  await sees('上班·正常')
  expect(sent('insert_driver_kq')).toHaveLength(1)
  expect(told('native_clockInComplete')).toBe(1)
  await expect.poll(() => sent('get_driver_kq_detail_ex')).toHaveLength(2)
})

test('a refused look-up reads as a day without a duty, says why, and is made once more at the tap', async () => {
  vi.setSystemTime(new Date(2024, 5, 21, 2))
  answerToday(() => {
    throw new Refusal('服务繁忙')
  })
  await openApp('/workCheck', { person: 'liu' })
  await sees('今日暂无排班（服务繁忙）')
  await tap('上班打卡')
  await sees('之前打卡')
})

test('a duty planned since the screen was opened is found by the tap on the clock, and seen before it is clocked', async () => {
  vi.setSystemTime(new Date(2024, 5, 21, 2))
  answerToday(() => ({ items: [] }))
  await openApp('/workCheck', { person: 'liu' })
  await sees('今日暂无排班')
  await tap('上班打卡')
  await sees('之前打卡')
  await sees('车辆状态:营运')
  expect(sent('insert_driver_kq')).toEqual([])
})

test.each([
  ['enterprise', '/workCheck', 25],
  ['manager', '/workCheck', 26],
  ['enterprise', '/attendanceSummary', 27],
] as const)('a tap that comes before today’s duty clocks in once the duty has come (%s, %s)', async (edition, path, day) => {
  vi.setSystemTime(new Date(2024, 5, day, 2))
  const answer = heldBack(commandAnswers, 'get_driver_kq_detail')
  await openApp(path, { edition, person: 'liu' })
  if (path === '/attendanceSummary') await tap('设置')
  stand(50)
  await tap('上班打卡')
  await tap('上班打卡')
  answer()
  await sees('上班打卡成功')
  await sees('上班·正常')
  expect(sent('insert_driver_kq')).toHaveLength(1)
})

test('a tap before midnight clocks nothing of the day after', async () => {
  vi.setSystemTime(new Date(2024, 5, 27, 23, 59, 50))
  readAhead(commandAnswers, 'get_driver_kq_detail')
  const answer = readAhead(commandAnswers, 'get_driver_kq_detail')
  await openApp('/workCheck', { person: 'liu' })
  const asked = (times: number) => expect.poll(() => sent('get_driver_kq_detail')).toHaveLength(times)
  await asked(1)
  await tap('上班打卡')
  await asked(2)
  vi.setSystemTime(new Date(2024, 5, 28, 0, 0, 5))
  await sees('之前打卡')
  answer()
  await sees('车辆状态:营运')
  expect(sent('insert_driver_kq')).toEqual([])
})

test.each(['manager', 'enterprise'] as const)('a driver whom only the phone app knows has his duty and his month (%s)', async (edition) => {
  vi.setSystemTime(new Date(2024, 5, 21, 2))
  const liu = people.find(({ driverId }) => driverId === LIU)
  await openApp('/workCheck', { edition, host: { native_getUserInfo: liu && loginContext(liu) } })
  await sees('之前打卡')
  expect(screenText()).not.toContain('暂无排班')
  await tap('统计')
  await expect.poll(() => document.querySelector<HTMLElement>('.ui-figures')?.innerText).toMatch(/[1-9]/)
})

test('where nobody knows who has signed in, nobody says that there is no duty; a tap clocks in once the phone app knows', async () => {
  vi.setSystemTime(new Date(2024, 5, 22, 2))
  const liu = people.find(({ driverId }) => driverId === LIU)
  let known: unknown = ''
  await openApp('/workCheck', { edition: 'manager', host: { native_getUserInfo: () => known } })
  await sees('未获取到用户信息')
  await tap('上班打卡')
  await expect.poll(() => screenText().match(/未获取到用户信息/g)).toHaveLength(2)
  expect(screenText()).not.toContain('暂无排班')
  expect(sent('get_driver_kq_detail')).toEqual([])
  known = liu && loginContext(liu)
  stand(50)
  await tap('上班打卡')
  await sees('上班打卡成功')
})

test('somebody who is no driver gets nobody’s duty to clock, and nobody’s month', async () => {
  const router = await openApp('/operatingStatus', { person: 'wang' })
  runtimeConfig.DriverServer.head.user_id = servers[0].userId
  await router.push('/workCheck')
  await sees('今日暂无排班')
  await tap('上班打卡')
  await sees('当前暂无排班信息！')
  await tap('确认')
  await router.push('/summary')
  await sees('请以司机身份登录')
  for (const name of ['get_driver_kq_detail', 'get_driver_kq_detail_ex', 'insert_driver_kq']) expect(sent(name)).toEqual([])
})

test('a driver clocks in once, however often the button is tapped, and finds it in the month', async () => {
  const router = await openApp('/workCheck', { person: 'liu' })
  await sees('打卡地点: 火车站300米内')
  const [duty] = today()
  const button = find('上班打卡')
  answerToday(
    // Behind the clock-in.
    () => ({ items: [duty] }),
    () => {
      throw new Refusal('服务繁忙')
    },
  )
  button?.click()
  button?.click()
  await sees('上班打卡成功')
  await expect.poll(() => sent('get_driver_kq_detail')).toHaveLength(2)
  button?.click()
  await sees('服务繁忙')
  button?.click()
  await sees('上班·正常')
  expect(sent('insert_driver_kq')).toEqual([{ card_id: duty?.card_id, vehicle_id: duty?.vehicle_id }])
  expect(told('native_clockInComplete')).toBe(1)
  expect(screenText()).not.toContain('重新定位')

  await tap('统计')
  await sees('手机打卡')
  await tap('汇总统计')
  await sees('出勤天数')
  router.back()
  await sees('上班·正常')
})

test('a month that got lost is asked for again at the tap on a day; another one that is refused shows none of its figures', async () => {
  await openApp('/workCheck', { person: 'liu', troubles: [{ name: 'get_driver_kq_detail_ex', kind: 'broken', times: 1 }] })
  await tap('统计')
  const counts = () => document.querySelector<HTMLElement>('.ui-figures')?.innerText
  const countsAfterTap = () => {
    document.querySelector<HTMLElement>('.ui-month .is-today')?.click()
    return counts()
  }
  await expect.poll(countsAfterTap).toMatch(/[1-9]/)
  troubles.push({ name: 'get_driver_kq_detail_ex', kind: 'refused', text: '服务繁忙', times: 1 })
  document.querySelector<HTMLElement>('.ui-month .is-other')?.click()
  await sees('5月考勤汇总')
  await sees('服务繁忙')
  expect(counts()).toMatch(/^--\s+正常\s+--\s+未打卡\s+--\s+迟到$/)
})

test('the dispatch edition clocks nothing; its counts stay with the current month', async () => {
  await openApp('/workCheck', { edition: 'dispatch', person: 'liu' })
  await tap('上班打卡')
  await tap('统计')
  const counts = () => document.querySelector<HTMLElement>('.ui-figures')?.innerText
  await expect.poll(counts).toMatch(/[1-9]/)
  const before = counts()
  const now = new Date()
  const last = new Date(now.getFullYear(), now.getMonth() + 1, 0)
  const grey = [...document.querySelectorAll<HTMLElement>('.ui-month .is-other')].at(-1)
  grey?.click()
  await sees(`日考统计(${((last.getMonth() + 1) % 12) + 1}月)`)
  await expect.poll(() => sent('get_driver_kq_detail')).toHaveLength(2)
  expect(counts()).toBe(before)
  expect(sent('insert_driver_kq')).toEqual([])

  // Only the words at its end lead on, not the whole line.
  expect(find(`${now.getMonth() + 1}月考勤汇总`)?.closest('button')).toBeNull()
  await tap('汇总统计')
  await sees('日考勤统计')
})

test('a driver asks for another state of the vehicle and follows the request', async () => {
  const router = await openApp('/workCheck', { edition: 'manager', person: 'liu' })
  await sees('车辆状态:营运')
  await tap('车辆状态:营运')
  await tap('申请变更状态')
  await tap('加油')
  document.querySelector<HTMLElement>('.van-overlay')?.click()
  await expect.poll(() => find('加油')).toBeTruthy()
  await tap('提交')
  await sees('(审核中)')
  expect(sent('add_vehicle_state')).toMatchObject([{ key_value: 12338, driver_id: LIU }])
  await router.push('/changeRecord')
  await tap('申请状态变更:加油')
  await sees('刘洋提交的状态变更单')

  // Stored, but not found again: the list shows that it went out.
  await router.push('/operatingStatus')
  troubles.push({ name: 'get_vehicle_state_info', kind: 'broken', times: 1 })
  await tap('提交')
  await sees('申请状态变更:路堵')
  expect(sent('add_vehicle_state')).toHaveLength(2)
})

test('a stored request never goes out again while it is still being looked up', async () => {
  // Time runs ten times as fast: the button takes taps again after a while.
  const wait = window.setTimeout
  const quick = vi.spyOn(window, 'setTimeout').mockImplementation(((run: () => void, ms = 0) => wait(run, ms / 10)) as typeof setTimeout)
  onTestFinished(() => void quick.mockRestore())
  const router = await openApp('/workCheck', { person: 'liu' })
  await sees('车辆状态:营运')
  await tap('车辆状态:营运')
  await holds('申请变更状态', '路堵')
  troubles.push({ name: 'get_vehicle_state_info', kind: 'lost' })
  const hurry = () => {
    find('提交')?.click()
    return screenText()
  }
  await expect.poll(hurry, { interval: 50 }).toContain('申请记录')
  expect(sent('add_vehicle_state')).toHaveLength(1)

  // The button takes taps again before the answer has come, which then takes the question away.
  await router.push('/operatingStatus')
  await holds('申请变更状态', '路堵')
  troubles.splice(0, 1)
  const store = heldBack(commandAnswers, 'add_vehicle_state')
  await expect.poll(hurry, { interval: 50 }).toContain('没有收到结果')
  store()
  await sees('审核中')
  await expect.poll(screenText).not.toContain('没有收到结果')
  expect(sent('add_vehicle_state')).toHaveLength(2)
})

test('a request that is stored after its driver has gone on takes no words away there', async () => {
  vi.setSystemTime(new Date(2024, 5, 24, 2))
  const router = await openApp('/workCheck', { edition: 'manager', person: 'liu' })
  await sees('之前打卡')
  await router.push('/operatingStatus')
  await holds('申请变更状态', '路堵')
  const store = heldBack(commandAnswers, 'add_vehicle_state')
  await tap('提交')
  await expect.poll(screenText).not.toContain('之前打卡')
  fromHost('clickBack')
  await sees('之前打卡')
  await tap('上班打卡')
  await sees('当前不在考勤范围内！')
  store()
  await new Promise((resolve) => setTimeout(resolve, 600))
  expect(screenText()).toContain('当前不在考勤范围内！')
})

test('who looks at the records while a request is stored finds it there, and the form as it was', async () => {
  vi.setSystemTime(new Date(2024, 5, 24, 2))
  const router = await openApp('/workCheck', { edition: 'manager', person: 'liu' })
  await sees('之前打卡')
  await router.push('/operatingStatus')
  vi.advanceTimersByTime(1) // What was drawn in the same millisecond hears no tap.
  await tap('申请变更状态')
  await choose('故障', '确认')
  await holds('申请变更状态', '故障')
  const store = heldBack(commandAnswers, 'add_vehicle_state')
  await tap('提交')
  await tap('菜单')
  await tap('查看记录')
  await sees('申请记录')
  store()
  await sees('申请状态变更:故障')
  await expect.poll(screenText).not.toContain('申请更换车辆状态')
  fromHost('clickBack')
  await holds('申请变更状态', '故障')
})

test('without a duty today nothing can be asked for', async () => {
  await openApp('/administrator-operatingStatus', { person: 'liu' })
  await tap('提交')
  await sees('今日暂无排班')
  expect(sent('add_vehicle_state')).toEqual([])
  await openApp('/administrator-changeRecord', { person: 'liu' })
  await sees('暂无数据')
})

test('a request that the phone app hands over reads like one of ours', async () => {
  const detaile = JSON.stringify({ driver_name: '宋涛', vehcode: '赣C·01002D', key_type: '12340', approve_name: '张伟', do_state: '退回' })
  await openApp('/carState', { query: { type: '1', detaile } })
  await sees('宋涛提交的状态变更单')
  expect(screenText()).toMatch(/赣C·01002D .*换车 .*张伟\s+\(退回\)/)
})
