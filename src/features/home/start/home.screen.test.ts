import { afterEach, expect, test, vi } from 'vitest'
import { SignalDom } from '@/clients/hub'
import { closeApp, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(() => {
  closeApp()
  vi.restoreAllMocks()
})

/** A hub that the test speaks for. */
function hub(): (name: string, msg: string | number) => void {
  const handlers: [string, (message: { msg: string | number }) => void][] = []
  vi.spyOn(SignalDom, 'connect').mockResolvedValue(true)
  vi.spyOn(SignalDom, 'on').mockImplementation((name, handler) => void handlers.push([name, handler]))
  SignalDom.connection = {} as never
  return (name, msg) => {
    const meant = handlers.filter(([one]) => one === name)
    expect(meant).toHaveLength(1)
    meant[0]?.[1]({ msg })
  }
}

test('a message of the hub changes a counter on the open home, once for each connection', async () => {
  const say = hub()
  await openApp('/home', { person: 'wang' })
  await sees('关于节假日运营安排的通知')
  await expect.poll(() => vi.mocked(SignalDom.on).mock.calls.length).toBe(3)
  fromHost('homePageRefresh')
  say('AppWaitCount', 27)
  await sees('27')
  say('RefreshHomeNotice', '')
  await expect.poll(() => sent('ErpCompanyMessage/GetRecord').length).toBe(2)
})

test('drivers see the clock of dispatch, others none; a refused statistic leaves the rest alone', async () => {
  hub()
  await openApp('/home', { person: 'liu', troubles: [{ name: 'KqRecord', kind: 'refused' }] })
  await sees('05:32')
  await sees('加载中...')
  await tap('考勤打卡')
  expect(hostCalls.at(-1)).toEqual({ name: 'native_pushNextVC', data: '{"title":"考勤打卡","subTitle":"考勤打卡","path":"workCheck"}' })
  hub()
  await openApp('/home', { person: 'wang' })
  await sees('08:21')
  expect(screenText()).not.toContain('05:32')
})

test('the dispatch home shows each statistic that came', async () => {
  await openApp('/home', { edition: 'dispatch', person: 'liu', troubles: [{ name: 'get_driver_time_chart', kind: 'refused' }] })
  await sees('日平均里程(KM)')
  await sees('今日完成班次')
  expect(screenText()).not.toContain('运行时长统计')
})
