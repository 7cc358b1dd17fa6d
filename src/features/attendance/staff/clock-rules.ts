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
const HALF_DAY = 12 * 60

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

/** `minutesAfter` is how many whole minutes ago the time given was, less than 0 when it is still to come. */
function judgeLeaving(minutesAfter: (due: string) => number, shift: TodayShift, rules: ClockRules): Judged {
  const { down_time, tx_down_time } = shift
  const madeUp = isOn(rules.is_tx) && (minutes(shift.wd_minutes) !== 0 || minutes(shift.zd_minutes) !== 0)
  // More than half a day apart, the two lie on either side of midnight: the scheduled end holds.
  const end = madeUp && tx_down_time && Math.abs(clockMinutesDiff(tx_down_time, down_time)) <= HALF_DAY ? tx_down_time : down_time
  const early = -minutesAfter(end)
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

/** Which punch of today's shifts this moment stands for. Windows are open at both ends, and a later shift overrides an earlier one. */
export function evaluateClock(now: Date, rules: ClockRules, shifts: readonly TodayShift[]): Evaluation {
  /** Of a window over midnight only the side of the scheduled time is today's: the other belongs to another day's punch. */
  const isIn = (section: readonly string[], due: string) => {
    const [start, end] = listOf(section)
    if (!start || !end || !due) return false
    const isOver = clockMinutesDiff(end, start) < 0
    // Windows may also open after the scheduled time, or close before it: the nearer side is its own.
    const isEvening = clockMinutesDiff(due, start) + clockMinutesDiff(due, end) > 0
    const [from, to] = !isOver ? [start, end] : isEvening ? [start, '24:00'] : ['00:00', end]
    return clockWindowState(from, to, now) === 2
  }
  /** A window that lies whole on the other side of midnight counts over it: for work at 00:00, 23:40 is early by 20 minutes. */
  const minutesAfter = (due: string, section: readonly string[]) => {
    const away = section.map((bound) => clockMinutesDiff(bound, due))
    const days = Math.min(...away) > HALF_DAY ? -1 : Math.max(...away) < -HALF_DAY ? 1 : 0
    return clockMinutesDiff(formatTime(now), due) + days * 2 * HALF_DAY
  }
  const [start = '', end = ''] = listOf(shifts[0]?.up_section)
  let judged: Judged = { time_state: clockWindowState(start, end, now) === 1 ? 0 : '' }
  for (const shift of shifts) {
    const { up_time, down_time } = shift
    if (isIn(shift.up_section, up_time)) judged = { kqsj: `${up_time}:00`, ...judgeArrival(minutesAfter(up_time, shift.up_section), rules) }
    else if (isIn(shift.down_section, down_time))
      judged = { kqsj: `${down_time}:00`, ...judgeLeaving((end) => minutesAfter(end, shift.down_section), shift, rules) }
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
