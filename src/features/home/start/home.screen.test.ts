import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type HubMessage, SignalDom } from '@/clients/hub'
import { troubles } from '../../../../stand-ins/answers'
import { commandAnswers } from '../../../../stand-ins/dispatch'
import { closeApp, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
import { heldBack } from '../../../../tests/screens/held-back'

/** A hub that the test speaks for. */
const hub = new Map<string, (message: HubMessage) => void>()
beforeEach(() => {
  hub.clear()
  vi.spyOn(SignalDom, 'connect').mockResolvedValue(true)
  vi.spyOn(SignalDom, 'on').mockImplementation((name, handler) => void hub.set(name, handler))
})
afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('hub messages change a counter and the notices of the open home', async () => {
  await openApp('/home', { person: 'wang' })
  await sees('关于节假日运营安排的通知')
  await expect.poll(() => hub.size).toBe(3)
  hub.get('AppWaitCount')?.({ msg: 27 })
  await sees('27')
  hub.get('RefreshHomeNotice')?.({ msg: '' })
  await expect.poll(() => sent('ErpCompanyMessage/GetRecord').length).toBe(2)

  // With the notices a closed connection would have them fetched again.
  hub.clear()
  fromHost('homePageRefresh')
  await expect.poll(() => [...hub.keys()]).toEqual(['AppUnReadMessageCount', 'AppWaitCount'])
})

test('what was lost at the start comes when somebody returns to the home', async () => {
  vi.mocked(SignalDom.connect).mockResolvedValueOnce(false)
  const lost = { kind: 'broken', times: 1 } as const
  await openApp('/home', {
    person: 'wang',
    troubles: [
      { name: 'GetWaitMessagecount', ...lost },
      { name: 'ErpCompanyMessage', ...lost },
    ],
  })
  await sees('08:21')
  await expect.poll(() => troubles.every(({ times }) => !times)).toBe(true)
  expect(screenText()).not.toContain('关于节假日运营安排的通知')
  hub.clear()
  document.dispatchEvent(new Event('visibilitychange'))
  await sees('关于节假日运营安排的通知')
  await expect.poll(() => sent('WorkPlace/GetWaitMessagecount').length).toBeGreaterThan(1)
  await expect.poll(() => hub.size).toBe(3)
})

test('whoever comes back to the home sees the punches of that day, never those of another', async () => {
  await openApp('/home', { person: 'wang' })
  await sees('08:21')
  vi.setSystemTime(Date.now() + 86_400_000)
  troubles.push({ name: 'KqRecord', kind: 'broken', times: 1 })
  document.dispatchEvent(new Event('visibilitychange'))
  await sees('加载中...')
  expect(screenText()).not.toContain('08:21')
  fromHost('homePageRefresh')
  await expect.poll(() => sent('KqRecord/GetDetil').length).toBe(3)
  await expect.poll(screenText).not.toContain('加载中...')
})

test('a phone app that has only just started may name its user late', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  let name = (_: object) => {}
  const late = new Promise<object>((resolve) => (name = resolve))
  await openApp('/home', { query: { access_token: 'token-wang' }, host: { native_getUserInfo: late } })
  await vi.advanceTimersByTimeAsync(5000)
  name({ basic_info: { i_id: 1001, c_name: '王建国' }, access_token: 'token-wang' })
  await sees('王建国')
  await sees('08:21')
})

test.each(['enterprise', 'manager'] as const)('the %s home learns who its user is when they come back, at the latest', async (edition) => {
  let named: object | string = ''
  await openApp('/home', { edition, query: { access_token: 'token-wang' }, host: { native_getUserInfo: () => named } })
  await sees('我的申请')
  named = { basic_info: { i_id: 1001, c_name: '王建国' }, access_token: 'token-wang' }
  document.dispatchEvent(new Event('visibilitychange'))
  await sees('王建国')
})

test('a notice is marked as read and opens', async () => {
  const router = await openApp('/home', { person: 'wang' })
  await tap('雨季行车安全提示')
  await expect.poll(() => sent('ErpCompanyMessage/AddSign')).toMatchObject([{ context: [2] }])
  await expect.poll(() => router.currentRoute.value.path).not.toBe('/home')
})

test('drivers see the clock of dispatch, others none; a refused statistic leaves the rest alone', async () => {
  await openApp('/home', { person: 'liu', troubles: [{ name: 'KqRecord', kind: 'refused' }] })
  await expect.poll(screenText).toMatch(/上班: +\d\d:\d\d/)
  await sees('加载中...')
  // A hasty user taps twice.
  await tap('考勤打卡')
  await tap('考勤打卡')
  const opened = hostCalls.filter(({ name }) => name === 'native_pushNextVC')
  expect(opened.map(({ data }) => data)).toEqual(['{"title":"考勤打卡","subTitle":"考勤打卡","path":"workCheck"}'])
  await openApp('/home', { person: 'wang' })
  await sees('08:21')
  expect(screenText()).not.toContain('上班: ')
  expect(sent('get_driver_kq_detail_ex')).toEqual([])
})

/** How often the manager home has asked for its two numbers. */
const counted = () => ['WorkPlace/GetTopInfoSummary', 'FlowRecord/GetWait'].map((name) => sent(name).length)

test('the manager home asks anew whenever it is shown', async () => {
  const router = await openApp('/home', { edition: 'manager', person: 'chen' })
  await sees('陈静')
  await router.push('/feed-back')
  await sees('我要反馈')
  router.back()
  await expect.poll(counted).toEqual([2, 2])
  document.dispatchEvent(new Event('visibilitychange'))
  await expect.poll(counted).toEqual([3, 3])
})

function pullDown() {
  const target = document.elementFromPoint(100, innerHeight * 0.8) as HTMLElement
  for (const [type, clientY] of [
    ['touchstart', 100],
    ['touchmove', 120],
    ['touchmove', 400],
    ['touchend', 400],
  ] as const)
    target.dispatchEvent(
      new TouchEvent(type, { bubbles: true, cancelable: true, touches: [new Touch({ identifier: 1, target, clientX: 100, clientY })] }),
    )
}

test('the manager home can be pulled from below its last row', async () => {
  await openApp('/home', { edition: 'manager', person: 'chen' })
  await sees('我的申请')
  await expect.poll(counted).toEqual([1, 1])
  pullDown()
  await expect.poll(counted).toEqual([2, 2])
})

test('the dispatch home asks for nobody’s figures, and says when none came', async () => {
  await openApp('/home', { edition: 'dispatch' })
  await sees('请以司机身份登录')
  expect(sent('get_driver_today_info')).toEqual([])
  await openApp('/home', { edition: 'dispatch', person: 'liu', troubles: [{ name: 'get_driver_', kind: 'broken' }] })
  await sees('网络异常,请稍后重试')
})

test('figures of today stay while no new ones come, but not over midnight', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
  await openApp('/home', { edition: 'dispatch', person: 'liu' })
  const figures = () => [...document.querySelectorAll('.ui-strip strong')].map(({ textContent }) => textContent)
  await expect.poll(() => document.querySelectorAll('h2')).toHaveLength(4)
  await expect.poll(figures).not.toContain('0')
  const shown = figures()
  troubles.push({ name: 'get_driver_', kind: 'broken' })
  pullDown()
  await sees('网络异常,请稍后重试')
  expect(document.querySelectorAll('h2')).toHaveLength(4)
  expect(figures()).toEqual(shown)
  troubles.length = 0
  troubles.push({ name: 'get_driver_', kind: 'refused', text: '服务维护中' })
  pullDown()
  await sees('服务维护中')
  expect(figures()).toEqual(shown)

  vi.setSystemTime(Date.now() + 86_400_000)
  vi.advanceTimersByTime(60_000)
  await expect.poll(figures).toEqual(['0', '0', '0', '0'])
})

test('what was asked for first and comes last takes no statistic away', async () => {
  const cards = () => document.querySelectorAll('h2')
  const late = heldBack(commandAnswers, 'get_driver_kq_info')
  await openApp('/home', { edition: 'dispatch', person: 'liu', troubles: [{ name: '_chart', kind: 'lost', times: 3 }] })
  await expect.poll(() => troubles[0]?.times).toBe(0)
  pullDown()
  await expect.poll(cards).toHaveLength(3)
  late()
  await expect.poll(cards).toHaveLength(4)
})

test('the dispatch home shows each statistic that came', async () => {
  await openApp('/home', { edition: 'dispatch', person: 'liu', troubles: [{ name: 'get_driver_time_chart', kind: 'refused' }] })
  await sees('日平均里程(KM)')
  await sees('今日完成班次')
  expect(screenText()).not.toContain('运行时长统计')
  await tap('我的排班')
  expect(hostCalls.at(-1)?.data).toBe('{"title":"功能列表","subTitle":"我的排班","path":"SchedulingManage"}')
})
