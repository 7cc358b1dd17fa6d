import { expect, test } from 'vitest'
import type { TodayShift } from '@/clients/erp/attendance'
import { buttonLabel, type ClockRules, type Evaluation, evaluateClock } from './clock-rules'

const NONE: ClockRules = { is_tx: 0, tx_up: 0, tx_down: 0, is_yx: 0, yc_up: 0, yc_down: 0, is_cdkg: 2, cdkg: 0, is_ztkg: 2, ztkg: 0 }
const MAKE_UP = { ...NONE, is_tx: 1, tx_up: 10, tx_down: 15 }
const TOLERANT = { ...NONE, is_yx: 1, yc_up: 5, yc_down: 5 }
const shift = (own: Partial<TodayShift> = {}): TodayShift => ({
  kqz_id: 7,
  name: '行政班',
  up_time: '09:00',
  down_time: '18:00',
  up_section: ['07:00', '11:00'],
  down_section: ['14:00', '23:59'],
  tx_down_time: '18:05',
  wd_minutes: 0,
  zd_minutes: 0,
  ...own,
})
/** The last day of a month that begins with summer time somewhere: only the time of day counts. */
const at = (time: string) => new Date(`2024-03-31T${time}`)

test.each<[time: string, rules: Partial<ClockRules>, Partial<Evaluation>]>([
  // Who comes late stays longer
  ['09:05:40', MAKE_UP, { time_state: 1, wd_minutes: 5, zd_minutes: 0, kqsj: '09:00:00' }],
  ['09:10:59', MAKE_UP, { time_state: 1, wd_minutes: 10 }],
  ['09:12:00', MAKE_UP, { time_state: 2, wd_minutes: 10, difference: 2 }],
  ['09:12:00', { ...MAKE_UP, is_cdkg: 1, cdkg: 1 }, { time_state: 10, wd_minutes: 10, difference: 2 }],
  ['08:50:00', MAKE_UP, { time_state: 1, zd_minutes: 10 }],
  ['08:30:00', MAKE_UP, { time_state: 1, zd_minutes: 15 }],
  ['09:00:30', MAKE_UP, { time_state: 1, zd_minutes: 15, wd_minutes: 0 }],
  // Some lateness is tolerated; values may be texts
  ['09:05:59', TOLERANT, { time_state: 1, difference: 0 }],
  ['09:06:00', { ...NONE, is_yx: '1', yc_up: '5' } as never, { time_state: 2, difference: 1 }],
  ['17:55:00', TOLERANT, { time_state: 4, difference: 0 }],
  ['17:54:00', TOLERANT, { time_state: 3, difference: 1 }],
  ['17:40:00', { ...TOLERANT, is_ztkg: 1, ztkg: 14 }, { time_state: 11, difference: 15 }],
  ['18:30:00', TOLERANT, { time_state: 4 }],
  // Neither: the minute of the start is late
  ['08:59:59', NONE, { time_state: 1, difference: 0 }],
  ['09:00:30', NONE, { time_state: 2, difference: 0 }],
  ['09:31:00', { ...NONE, is_cdkg: 1, cdkg: 30 }, { time_state: 10, difference: 31 }],
  ['17:55:00', NONE, { time_state: 3, difference: 5, kqsj: '18:00:00' }],
  ['17:55:00', { ...NONE, is_ztkg: 1, ztkg: 3 }, { time_state: 11, difference: 5 }],
  ['18:00:00', NONE, { time_state: 4, difference: 0 }],
  // Unknown switches count as off
  ['09:01:00', { ...NONE, is_tx: 2, is_yx: 2 }, { time_state: 2, difference: 1 }],
  // Outside every window, the bounds included
  ['06:59:59', NONE, { time_state: 0, kqsj: '' }],
  ['07:00:00', NONE, { time_state: '' }],
  ['11:00:00', NONE, { time_state: '' }],
  ['12:30:00', NONE, { time_state: '', kqsj: '', difference: 0 }],
  ['23:59:30', NONE, { time_state: '' }],
  ['00:00:00', NONE, { time_state: 0 }],
])('at %s (case %#)', (time, rules, expected) => expect(evaluateClock(at(time), rules as ClockRules, [shift()])).toMatchObject(expected))

test('who came late or early today leaves by the time that makes up for it', () => {
  const leaving = (time: string, own: Partial<TodayShift>, rules: ClockRules = MAKE_UP) => evaluateClock(at(time), rules, [shift(own)])
  expect(leaving('18:02:00', { wd_minutes: 5 })).toMatchObject({ time_state: 3, difference: 3 })
  expect(leaving('18:06:00', { wd_minutes: 5 }).time_state).toBe(4)
  expect(leaving('17:50:00', { zd_minutes: 10, tx_down_time: '17:50' }).time_state).toBe(4)
  expect(leaving('18:02:00', {}).time_state).toBe(4)
  const absent = { ...MAKE_UP, is_ztkg: 1 }
  expect(leaving('17:30:00', {}, { ...absent, ztkg: 20 })).toMatchObject({ time_state: 11, difference: 15 })
  expect(leaving('17:50:00', {}, { ...absent, ztkg: 5 })).toMatchObject({ time_state: 11, difference: 0 })
})

const EVENING = { up_time: '22:00', up_section: ['21:00', '00:30'], down_time: '06:00', down_section: ['05:00', '08:00'] } as const
const NIGHT = { up_time: '16:00', up_section: ['15:00', '17:00'], down_time: '00:30', down_section: ['23:30', '02:00'] } as const
const LATE = { down_time: '23:50', tx_down_time: '00:05', wd_minutes: 15 } as const
test.each<[time: string, own: object, rules: ClockRules, Partial<Evaluation> | 'refused']>([
  // Only the side of midnight on which the scheduled time lies is open
  ['20:59:00', EVENING, NONE, 'refused'],
  ['21:40:00', EVENING, NONE, { time_state: 1, kqsj: '22:00:00' }],
  ['23:10:00', EVENING, NONE, { time_state: 2, difference: 70 }],
  ['23:59:59', EVENING, NONE, { time_state: 2, difference: 119 }],
  ['00:10:00', EVENING, NONE, 'refused'],
  ['23:40:00', NIGHT, NONE, 'refused'],
  ['00:20:00', NIGHT, NONE, { time_state: 3, difference: 10, kqsj: '00:30:00' }],
  ['00:40:00', NIGHT, NONE, { time_state: 4, difference: 0 }],
  ['02:10:00', NIGHT, NONE, 'refused'],
  // A window that opens after the scheduled time is that day's evening
  ['19:00:00', { down_section: ['18:30', '02:00'] }, NONE, { time_state: 4 }],
  ['00:30:00', { down_section: ['18:30', '02:00'] }, NONE, 'refused'],
  // A window that lies whole on the other side of midnight counts over it
  ['23:40:00', { up_time: '00:00', up_section: ['23:00', '23:59'] }, NONE, { time_state: 1, difference: 0, kqsj: '00:00:00' }],
  ['22:10:00', { down_time: '00:00', down_section: ['22:00', '23:59'] }, NONE, { time_state: 3, difference: 110 }],
  ['00:10:00', { down_time: '23:50', down_section: ['00:00', '02:00'] }, NONE, { time_state: 4, difference: 0 }],
  ['00:05:00', { up_time: '23:50', up_section: ['00:00', '02:00'] }, NONE, { time_state: 2, difference: 15 }],
  // Nobody can stay until midnight where it closes before
  ['23:57:59', { down_time: '00:00', down_section: ['22:00', '23:59'] }, NONE, { time_state: 3, difference: 3 }],
  ['23:58:00', { down_time: '00:00', down_section: ['22:00', '23:59'] }, NONE, { time_state: 4, difference: 0 }],
  ['23:58:30', { down_time: '00:00', tx_down_time: '00:05', wd_minutes: 5, down_section: ['00:00', '23:59'] }, MAKE_UP, { time_state: 4 }],
  ['17:58:30', { down_section: ['14:00', '17:59'] }, NONE, { time_state: 3, difference: 2 }],
  ['21:59:30', { down_time: '00:00', down_section: ['18:00', '22:00'] }, NONE, { time_state: 3, difference: 121 }],
  ['00:00:30', { down_time: '00:00', tx_down_time: '00:05', wd_minutes: 5, down_section: ['22:00', '00:01'] }, MAKE_UP, { time_state: 3 }],
  // So does one that ends at midnight, and midnight itself lies on both sides
  ['22:10:00', { down_time: '00:00', down_section: ['22:00', '00:00'] }, NONE, { time_state: 3, difference: 110 }],
  ['23:40:00', { up_time: '00:00', up_section: ['23:00', '00:30'] }, NONE, { time_state: 1, difference: 0 }],
  ['00:05:00', { up_time: '00:00', up_section: ['23:00', '00:30'] }, NONE, { time_state: 2, difference: 5 }],
  ['00:00:30', EVENING, NONE, 'refused'],
  // Open all day, it has midnight at both ends
  ['22:10:00', { down_time: '00:00', down_section: ['00:00', '23:59'] }, NONE, { time_state: 3, difference: 110 }],
  ['00:10:00', { down_time: '00:00', down_section: ['00:00', '24:00'] }, NONE, { time_state: 4, difference: 0 }],
  ['00:10:00', { down_time: '24:00', down_section: ['00:00', '24:00'] }, NONE, { time_state: 4, difference: 0 }],
  ['23:40:00', { up_time: '00:00', up_section: ['00:00', '23:59'] }, MAKE_UP, { time_state: 1, zd_minutes: 15 }],
  ['00:12:00', { up_time: '00:00', up_section: ['00:01', '23:59'] }, MAKE_UP, { time_state: 2, difference: 2, wd_minutes: 10 }],
  // Who came early may leave before midnight
  ['23:50:00', { down_time: '00:00', tx_down_time: '23:45', zd_minutes: 15, down_section: ['22:00', '23:59'] }, MAKE_UP, { time_state: 4 }],
  // Made up for beyond midnight: today's end holds, whatever the window
  ['23:20:00', { ...LATE, down_section: ['22:00', '23:59'] }, MAKE_UP, { time_state: 3, difference: 30 }],
  ['23:52:00', { ...LATE, down_section: ['22:00', '23:59'] }, MAKE_UP, { time_state: 4, difference: 0 }],
  ['23:20:00', { ...LATE, down_section: ['22:00', '01:00'] }, MAKE_UP, { time_state: 3, difference: 30 }],
  ['23:52:00', { ...LATE, down_section: ['22:00', '01:00'] }, MAKE_UP, { time_state: 4, difference: 0 }],
  // Some windows end at the day's last second
  ['23:59:30', { down_section: ['14:00:00', '23:59:59'] }, NONE, { time_state: 4 }],
  // A shift without its times or windows can't be punched
  ['09:00:00', { up_time: null, down_time: null }, NONE, 'refused'],
  ['09:00:00', { up_section: [null, null], down_section: null }, NONE, 'refused'],
])('around midnight: %s (case %#)', (time, own, rules, expected) => {
  const found = evaluateClock(at(time), rules, [shift(own)])
  if (expected === 'refused') expect(found.time_state || 'refused').toBe(expected)
  else expect(found).toMatchObject(expected)
})

test('of two shifts the later one that fits holds, and its minutes are its own', () => {
  const morning = shift({ up_time: '08:00', down_time: '12:00', up_section: ['06:00', '09:00'], down_section: ['11:00', '13:30'] })
  const afternoon = shift({ up_time: '13:00', up_section: ['12:30', '14:00'], down_section: ['16:00', '20:00'] })
  const both = (time: string) => evaluateClock(at(time), NONE, [morning, afternoon])
  expect(both('11:30:00')).toMatchObject({ time_state: 3, kqsj: '12:00:00', difference: 30 })
  expect(both('12:45:00')).toMatchObject({ time_state: 1, kqsj: '13:00:00', difference: 0 })
  expect(both('14:30:00').time_state).toBe('')
  expect(evaluateClock(at('09:00:00'), NONE, []).time_state).toBe('')
})

test.each([
  ['', false, '上班打卡'],
  [0, false, '上班打卡'],
  [2, true, '上班打卡'],
  [10, false, '外勤上班'],
  [3, true, '下班打卡'],
  [4, false, '外勤下班'],
] as const)('state %j reads %s', (state, inRange, label) => expect(buttonLabel(state, inRange)).toBe(label))
