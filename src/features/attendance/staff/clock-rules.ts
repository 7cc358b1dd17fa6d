import type { AttendanceGroup, TodayShift } from '@/clients/erp/attendance'
import { clockMinutesDiff, clockWindowState, formatTime } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'

/** What the clock button stands for: '' in no window, 0 before the day's first one. */
export type TimeState = '' | 0 | keyof typeof PUNCHES

/**
 * How each punch is stored: `type` 1 comes to work, 2 leaves it. The two absences are numbered crosswise.
 * `label` reads after a punch at one of the group's places, `outside` after one elsewhere.
 */
export const PUNCHES = {
  1: { type: 1, state: 1, label: '上班·正常', outside: '正常·外勤' },
  2: { type: 1, state: 2, label: '上班·迟到', outside: '迟到·外勤' },
  10: { type: 1, state: 11, label: '旷工·迟到', outside: '旷工迟到·外勤' },
  3: { type: 2, state: 3, label: '下班·早退', outside: '早退·外勤' },
  4: { type: 2, state: 1, label: '下班·正常', outside: '正常·外勤' },
  11: { type: 2, state: 10, label: '旷工·早退', outside: '旷工早退·外勤' },
} as const

/** Who leaves early is asked first. */
export const leavesEarly = (state: TimeState): boolean => state === 3 || state === 11

/** What a punch at this moment would be. */
export interface Evaluation {
  time_state: TimeState
  /** The scheduled time that it belongs to. */
  kqsj: string
  /** Minutes late or early, as the rules count them. */
  difference: number
  /** Minutes late or early that the employee makes up for at the end of the day. */
  wd_minutes: number
  zd_minutes: number
}

export type ClockRules = Pick<
  AttendanceGroup,
  'is_tx' | 'tx_up' | 'tx_down' | 'is_yx' | 'yc_up' | 'yc_down' | 'is_cdkg' | 'cdkg' | 'is_ztkg' | 'ztkg'
>
type Judged = Partial<Evaluation> & Pick<Evaluation, 'time_state'>

/** Rule values come as numbers or texts; what is missing is 0. */
const isOn = (flag: unknown) => Number(flag) === 1
const minutes = (value: unknown) => Number(value) || 0
/** Minutes. */
const DAY = 24 * 60

/** Minutes since midnight; windows may end at a second, such as 23:59:59. */
function minuteOf(time: string): number {
  const [hour = 0, minute = 0, second = 0] = time.split(':').map(Number)
  return hour * 60 + minute + second / 60
}

/** `late` is whole minutes after the start of work, less than 0 before it. */
function judgeArrival(late: number, rules: ClockRules): Judged {
  const lateBy = (difference: number): Judged => ({
    time_state: isOn(rules.is_cdkg) && difference > minutes(rules.cdkg) ? 10 : 2,
    difference,
  })
  if (isOn(rules.is_tx)) {
    const [most, mostEarly] = [minutes(rules.tx_up), minutes(rules.tx_down)]
    if (late > most) return { ...lateBy(late - most), wd_minutes: most }
    if (late > 0) return { time_state: 1, wd_minutes: late }
    // Who comes on the minute is credited like somebody who comes very early.
    return { time_state: 1, zd_minutes: late < 0 ? Math.min(-late, mostEarly) : mostEarly }
  }
  if (isOn(rules.is_yx)) return late > minutes(rules.yc_up) ? lateBy(late - minutes(rules.yc_up)) : { time_state: 1 }
  return late >= 0 ? lateBy(late) : { time_state: 1 }
}

/** `after` is whole minutes after the scheduled end of work, less than 0 before it. */
function judgeLeaving(after: number, shift: TodayShift, rules: ClockRules): Judged {
  const { down_time, tx_down_time } = shift
  const madeUp = isOn(rules.is_tx) && (minutes(shift.wd_minutes) !== 0 || minutes(shift.zd_minutes) !== 0)
  const moved = madeUp && tx_down_time ? clockMinutesDiff(tx_down_time, down_time) : 0
  // More than half a day apart, the two lie on either side of midnight: time off before it counts, time to be made up beyond it doesn't.
  const early = (moved > DAY / 2 ? moved - DAY : moved < -DAY / 2 ? 0 : moved) - after
  if (early <= 0) return { time_state: 4 }

  const absent = (by: number) => isOn(rules.is_ztkg) && by > minutes(rules.ztkg)
  if (isOn(rules.is_tx))
    return absent(early)
      ? { time_state: 11, difference: Math.max(0, early - minutes(rules.tx_down)) }
      : { time_state: 3, difference: early }

  const tolerated = minutes(rules.yc_down)
  if (!isOn(rules.is_yx)) return { time_state: absent(early + tolerated) ? 11 : 3, difference: early }
  if (early <= tolerated) return { time_state: 4 }
  return { time_state: absent(early - tolerated) ? 11 : 3, difference: early - tolerated }
}

/**
 * Whole minutes after the scheduled time, less than 0 before it; nothing while its window is closed. A window is open between its ends.
 * Of the days on which that time comes round, the one nearest to the window is meant: for work at 00:00, 23:40 is 20 minutes early.
 * Of a window over midnight only the side of the scheduled time is today's: the other belongs to another day's punch. Midnight lies on both.
 */
function minutesAfter(now: Date, time: string, section: readonly string[]): number | undefined {
  const [start, end] = listOf(section)
  if (!start || !end || !time) return undefined
  const opens = minuteOf(start)
  const closes = minuteOf(end) + (minuteOf(end) < opens ? DAY : 0)
  const clock = minuteOf(formatTime(now)) + now.getMilliseconds() / 60_000
  const moment = [clock, clock + DAY].find((at) => at > opens && at < closes)
  if (moment === undefined) return undefined

  const due = minuteOf(time) % DAY
  // A window that is open all day, perhaps but for a minute at each end, has two midnights: the one nearer to the punch is meant.
  const isEitherMidnight = due === 0 && closes - opens >= DAY - 2
  const near = isEitherMidnight ? moment : (opens + closes) / 2
  const scheduled = due + DAY * Math.round((near - due) / DAY)
  const isOtherDay = closes > DAY && scheduled !== DAY && moment >= DAY !== scheduled > DAY
  return isOtherDay ? undefined : Math.floor(moment) - scheduled
}

/** Work that ends at midnight often has a window that closes at 23:59: nobody can leave later than in its last minute. */
const isLastMinute = (now: Date, after: number, { down_time, down_section }: TodayShift): boolean =>
  minuteOf(down_time) % DAY === 0 &&
  after < 0 &&
  after >= -2 &&
  minutesAfter(new Date(Number(now) + 60_000), down_time, down_section) === undefined

/** Which punch of today's shifts this moment stands for. A later shift overrides an earlier one. */
export function evaluateClock(now: Date, rules: ClockRules, shifts: readonly TodayShift[]): Evaluation {
  const [start = '', end = ''] = listOf(shifts[0]?.up_section)
  let judged: Judged = { time_state: clockWindowState(start, end, now) === 1 ? 0 : '' }
  for (const shift of shifts) {
    const { up_time, down_time } = shift
    const late = minutesAfter(now, up_time, shift.up_section)
    const after = minutesAfter(now, down_time, shift.down_section)
    if (late !== undefined) judged = { kqsj: `${up_time}:00`, ...judgeArrival(late, rules) }
    else if (after !== undefined) {
      const leaving: Judged = isLastMinute(now, after, shift) ? { time_state: 4 } : judgeLeaving(after, shift, rules)
      judged = { kqsj: `${down_time}:00`, ...leaving }
    }
  }
  return { kqsj: '', difference: 0, wd_minutes: 0, zd_minutes: 0, ...judged }
}

/** The words on the clock button before a punch. */
export function buttonLabel(state: TimeState, inRange: boolean): string {
  if (!state) return '上班打卡'
  const leaving = PUNCHES[state].type === 2
  if (inRange) return leaving ? '下班打卡' : '上班打卡'
  return leaving ? '外勤下班' : '外勤上班'
}
