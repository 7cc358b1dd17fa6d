import { expect, test } from 'vitest'
import type { PunchStep } from '@/clients/erp/attendance'
import { dotOf, endOfDays, leaveRow, overtimeRow, punchRow, tripRow } from './detail-lists'
import { leaveFigures } from './month-figures'
import { dayStop, lastPunched, nextPunch, stepsDue, todayStop } from './punch-steps'

const punch = (own: Partial<PunchStep>): PunchStep => ({
  type: 1,
  ls_time: '08:30',
  sj_time: '08:21',
  state: 1,
  is_wq: 0,
  address: '大院',
  ...own,
})
const open = { sj_time: '', state: 0, address: '' }

test.each<[steps: Partial<PunchStep>[], next: string, last: number]>([
  [[{}, { type: 2, ls_time: '17:30', ...open }], '17:30 下班打卡', 0],
  [[{}, { type: 2, ls_time: '17:30', tx_time: '17:35', ...open }], '17:35 下班打卡', 0],
  [
    [
      { tx_time: '09:00', ...open, state: '0' },
      { type: 2, ...open },
    ],
    '08:30 上班打卡',
    -1,
  ],
  [[{ type: 0, ...open }], '', -1],
  [[{}, { type: 2 }], '今日考勤已完成', 1],
  [[], '', -1],
])('next punch, case %#', (steps, next, last) => {
  expect(nextPunch(steps.map(punch))).toBe(next)
  expect(lastPunched(steps.map(punch))).toBe(last)
})

test('today’s punches take turns; who was elsewhere is marked, unless the punch is missing', () => {
  const [first, second, third] = [{ state: 2, is_wq: 1 }, { state: 5, is_wq: 1 }, open].map(punch).map(todayStop)
  expect(first).toMatchObject({ title: '上班打卡\u00A008:30', time: '打卡时间 08:21', state: { label: '迟到' }, isOutside: true })
  expect(second).toMatchObject({ title: '下班打卡\u00A008:30', state: { label: '缺卡' }, isOutside: false })
  expect(third).toMatchObject({ title: '上班打卡\u00A008:30', time: '', state: { label: '未打卡' }, place: '' })
})

test('the punches of any day', () => {
  expect(dayStop(punch({ type: 0 }))).toEqual({ title: '休息' })
  expect(dayStop(punch({ type: 2, state: '4' }))).toMatchObject({
    title: '下班时间08:30',
    time: '打卡时间08:21',
    state: { label: '异常打卡' },
    place: '大院',
  })
  const missing = dayStop(punch({ state: 5, is_wq: 1 }))
  expect([missing.time, missing.state?.label, missing.isOutside, missing.place]).toEqual([undefined, '缺卡', true, undefined])
  const now = new Date('2024-05-07T12:00:00')
  expect(
    stepsDue(
      ['2024-05-07 08:30:00', '2024-05-07 17:30:00', '08:30'].map((ls_time) => punch({ ls_time })),
      now,
    ),
  ).toBe(1)
})

test.each([
  [punchRow(punch({ kq_date_str: '5月7日', state: 11, value: 95 })), '5月7日 08:30', '打卡时间:08:21', '旷工迟到95分钟'],
  [punchRow(punch({ kq_date_str: '5月7日', state: '5' })), '5月7日 08:30', '未打卡', '缺卡'],
  [punchRow(punch({ kq_date_str: '5月7日', state: 0 })), '5月7日08:30', '打卡时间:08:21', undefined],
  [leaveRow({ main_id: 1, type_child: 2, duration: 3, date: '2024-05-07 00:00:00' }), '3小时', '2024-05-07', '事假'],
  [leaveRow({ main_id: 1, type_child: 10, duration: 3, date: '2024-05-07' }), '3天', '2024-05-07', '陪产假'],
  [tripRow({ id: 1, type_child: 5, duration: 2, str_duration: '两天', start_and_end: '5月' }), '2天', '5月', '出差'],
  [tripRow({ id: 1, type_child: 1, duration: 2, str_duration: '两天', start_and_end: '5月' }), '出差时长：两天', '5月', '出差'],
])('a row of the details, case %#', (row, first, second, label) => expect(row).toEqual({ first, second, label }))

test('what the service leaves empty is never read out', () => {
  const nothing = new Proxy({}, { get: () => null }) as never
  const left = { ...punch({ state: 1 }), ls_time: null, sj_time: null, kq_date_str: null } as never
  const rows = [punchRow(left), overtimeRow(nothing), leaveRow(nothing), tripRow(nothing), todayStop(left, 0), dayStop(left)]
  const texts = [...rows.flatMap((row) => Object.values(row)), nextPunch([{ ...(left as PunchStep), state: 0 }])]
  expect(texts.join()).not.toMatch(/null|undefined|NaN/)
  expect(texts).toContain('打卡时间:')
})

test('only approved overtime counts towards the sum', () => {
  const order = {
    id: 1,
    flow_id: 1,
    user_name: '',
    start_time: '2024-05-07 18:00:00',
    end_time: '2024-05-07 20:00:00',
    hour: 2,
    fee: 60,
    type_name: '工作日加班',
  }
  const rows = [overtimeRow({ ...order, state: '2' }), overtimeRow({ ...order, state: 1 })]
  expect(rows.map(({ fee }) => fee)).toEqual([60, 0])
  expect(rows[0]).toMatchObject({ first: '2小时 \u00A0总金额60元', second: '2024-05-07 18:00-2024-05-07 20:00' })
})

test('dots, the end of the running month, and leaves by their kind', () => {
  expect([0, '1', 3, 4, null, undefined, ''].map(dotOf)).toEqual(['is-red', 'is-blue', 'is-red', '', '', '', ''])
  expect(endOfDays('2024-05-31 23:59:59', '2024-05-17 09:05:03')).toBe('2024-05-17 09:05:03')
  expect(endOfDays('2024-04-30 23:59:59', '2024-05-17 09:05:03')).toBe('2024-04-30 23:59:59')
  const figures = leaveFigures([
    { type: 14, hour: 3 },
    { type: '2', hour: 7.5 },
    { type: 99, hour: 1 },
  ])
  expect(figures.filter(({ value }) => value)).toEqual([
    { label: '事假 (小时)', value: 7.5, link: { model: 2, type: 2 } },
    { label: '出差 (天)', value: 3, link: { model: 3, type: 10 } },
  ])
  expect(figures).toHaveLength(14)
})
