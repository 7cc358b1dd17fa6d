import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Component, defineComponent, h, nextTick } from 'vue'
import type { Edition } from '@/clients/runtime-config'
import { useSharedState } from '@/shell/shared-state'
import { closeApp, fromHost, openApp, screenText, sees, tap } from '../../../tests/screens/harness'
import {
  AlarmSpanCalendar,
  AnnouncementRangeCalendar,
  ApprovalRangeCalendar,
  DayCalendar,
  LimitedRangeCalendar,
  RangeCalendar,
  SelectDate,
  TimedWeekRangeCalendar,
  WeekRangeCalendar,
} from '.'

beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 2, 10, 9) }))
afterEach(() => {
  vi.useRealTimers()
  closeApp()
})

type Range = [startDate: string, startTime: string, endDate: string, endTime: string]
interface Opening {
  edition?: Edition
  /** The range last confirmed in any calendar. */
  stored?: Range
}

/** Opens a calendar and writes down what it reports. */
async function open(calendar: Component, inputs: Record<string, unknown> = {}, { edition, stored }: Opening = {}) {
  const events: unknown[] = []
  let store: ReturnType<typeof useSharedState> | undefined
  const listeners = Object.fromEntries(
    ['on-sureSelectTime', 'closeShow', 'closeClear', 'cloceSelect', 'dates'].map((name) => [
      `on${name[0]?.toUpperCase()}${name.slice(1)}`,
      (...payload: unknown[]) => events.push([name, ...payload]),
    ]),
  )
  const screen = defineComponent(() => {
    store = useSharedState()
    if (stored) {
      const [startDate, startTime, endDate, endTime] = stored
      store.DateSelect = { startDate, startTime, endDate, endTime }
    }
    return () => h('main', h(calendar, { ...inputs, ...listeners }))
  })
  await openApp('/calendar', { edition, routes: [{ path: '/calendar', component: screen }] })
  return { events, remembered: () => Object.values(store?.DateSelect ?? {}).join(' ') }
}
const confirmed = (start: string, end: string) => ['on-sureSelectTime', start, end]

const DAYS = { ifshowdhm: false, timelimit: 31 }
const EMPTY: Range = ['2024-03-01', '', '2024-03-02', '']

test.each<[string, Component, Record<string, unknown>, Opening, unknown[]]>([
  ['LimitedRangeCalendar', LimitedRangeCalendar, {}, {}, [confirmed('2024-03-10 00:00:00', '2024-03-10 23:59:59')]],
  ['RangeCalendar without times', RangeCalendar, DAYS, {}, [confirmed('2024-03-10 00:00:00', '2024-03-10 23:59:59')]],
  ['WeekRangeCalendar', WeekRangeCalendar, DAYS, {}, [confirmed('2024-03-03', '2024-03-10'), ['closeShow']]],
  ['WeekRangeCalendar, manager', WeekRangeCalendar, DAYS, { edition: 'manager' }, [confirmed('2024-03-10', '2024-03-10'), ['closeShow']]],
  ['a range stored without times', RangeCalendar, {}, { stored: EMPTY }, [confirmed('2024-03-01 00:00:00', '2024-03-02 23:59:59')]],
  ['the same in its own form', TimedWeekRangeCalendar, {}, { stored: EMPTY }, [confirmed('2024-03-01 ', '2024-03-02 ')]],
  [
    'the last hour, just after midnight',
    AlarmSpanCalendar,
    { startTime: '23:05:00', endTime: '00:05:00' },
    {},
    [confirmed('2024-03-09 23:05:00', '2024-03-10 00:05:00')],
  ],
  ['no range at all', AnnouncementRangeCalendar, { notShowDate: true }, {}, [['closeShow']]],
  ['a range emptied before', ApprovalRangeCalendar, { ...DAYS, currentDate_startTime: '' }, {}, [['closeClear'], ['closeShow']]],
])('untouched: %s', async (_name, calendar, inputs, opening, reported) => {
  const { events } = await open(calendar, inputs, opening)
  await tap('确定')
  await expect.poll(() => events).toEqual(reported)
})

test.each<[string, Component, string, string]>([
  ['goes on in the next month', ApprovalRangeCalendar, '2024-02-28', '2024-02-28  2024-03-02 '],
  ['begins anew in each month', RangeCalendar, '2024-03-02', '2024-03-02 00:00:00 2024-03-02 23:59:59'],
])('a range that %s is reported and remembered for the next calendar', async (_name, calendar, start, remembers) => {
  const { events, remembered } = await open(calendar, DAYS)
  document.querySelector<HTMLElement>('[aria-label=上个月]')?.click()
  await sees('2024年2月')
  await tap('28')
  document.querySelector<HTMLElement>('[aria-label=下个月]')?.click()
  await sees('2024年3月')
  await tap('2')
  await sees('截止时间: 2024-03-02')
  await tap('确定')
  await expect.poll(() => events[0]).toEqual(confirmed(start, '2024-03-02'))
  expect(remembered()).toBe(remembers)
})

test('a range above the limit says so and stays on its first day; days to come can’t be chosen', async () => {
  const { events } = await open(RangeCalendar, { ifshowdhm: false, rangeTxt: '最多可选三天' })
  await tap('4')
  await tap('8')
  await sees('最多可选三天')
  await tap('11')
  await tap('确定')
  await expect.poll(() => events).toEqual([confirmed('2024-03-04', '2024-03-04')])
})

test('a time of day is chosen on its line, or left by the back key; a start after its end is refused', async () => {
  const { events } = await open(RangeCalendar, { startTime: '08:30:00' }, { stored: ['2024-03-10', '08:30:00', '2024-03-10', '08:00:00'] })
  await tap('开始时间')
  await sees('选择时间')
  await tap('确认')
  await sees('开始时间: 2024-03-10 08:30:00')
  await tap('截止时间')
  await sees('选择时间')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('选择时间')
  await tap('确定')
  await sees('开始时间必须小于结束时间')
  expect(events).toEqual([])
})

test('a remembered range of more than a month is refused, and the calendar stays', async () => {
  const { events } = await open(LimitedRangeCalendar, DAYS, { edition: 'manager', stored: ['2024-01-01', '', '2024-03-01', ''] })
  await tap('确定')
  await sees('最多可选择31天')
  expect(events).toEqual([])
})

test('a span whose answer takes long is asked about first', async () => {
  const { events } = await open(AlarmSpanCalendar, { startTime: '08:00:00', endTime: '09:00:01' })
  await tap('确定')
  await sees('数据量较大，需要等待时间较长，是否确认？')
  expect(events).toEqual([])
  await tap('确认')
  await expect.poll(() => events).toEqual([confirmed('2024-03-10 08:00:00', '2024-03-10 09:00:01')])
})

test('one day: written in any form, reported as numbers', async () => {
  const { events } = await open(DayCalendar, { startTime: '2024-2-5' })
  await sees('2024年2月')
  await tap('确定')
  expect(events).toEqual([['on-sureSelectTime', { year: 2024, month: 2, day: 5 }]])
})

test('with days to come only a tapped day counts', async () => {
  const { events } = await open(DayCalendar, { startTime: '2024-03-10', choosable: 'fromToday' })
  await tap('确定')
  expect(events).toEqual([])
  await tap('31')
  await tap('确定')
  expect(events).toEqual([['on-sureSelectTime', { year: 2024, month: 3, day: 31 }]])
})

test('a day, then its time to the second', async () => {
  const { events } = await open(SelectDate, { titleName: '发车时间' })
  const { left, top } = document.querySelector('.van-picker__confirm')?.getBoundingClientRect() ?? new DOMRect()
  await tap('确认')
  await nextTick()
  // The second of two quick taps.
  ;(document.elementFromPoint(left + 5, top + 5) as HTMLElement).click()
  expect(events).toEqual([])
  await sees('59')
  await tap('确认')
  await expect
    .poll(() => events)
    .toEqual([
      ['cloceSelect', false],
      ['dates', '2024-03-10 00:00:00'],
    ])
  expect(screenText()).toContain('发车时间')
})
