/*
 * Answers questions on clock records, shifts, leave, trips and overtime for one person. Day rows
 * and totals are derived from one walk over the days of a period, while leave, trips and overtime
 * come from stored forms that overlap the period. Whose data is read is settled by subject, except
 * in the search for a group by name and the lookup of a single leave form, which goes by the
 * asker.
 */
import { LEAVE_NAMES } from '../../src/utils/leave-names.ts'
import { type Answers, type Ask, Refusal } from '../answers.ts'
import { clock, dayState, groupOf, hoursOf, type Punch, punchesOn, shiftOf } from '../company/punches.ts'
import { type Form, recordsOf } from './forms.ts'
import { isHeld, subject } from './leave.ts'

/** "2024-5-7", "2024/5/7 00:00:00" and "2024-05-07" name one day. */
function dayIn(text: unknown): Date {
  // Only the first three runs of digits count, so separators and a time of day don't matter. Text
  // without digits gives year 0, which Date reads as 1900; a missing end date thus falls before a
  // real start and the period has no days.
  const [year = 0, month = 1, day = 1] = (String(text).match(/\d+/g) ?? []).map(Number)
  return new Date(year, month - 1, day)
}
const dayText = (date: Date) => date.toLocaleDateString('sv')

/** Each day of a period with its punches. */
function daysOf(ask: Ask): { date: Date; punches: Punch[] }[] {
  const userId = subject(ask)
  const [first, last] = [dayIn(ask.data.start_date), dayIn(ask.data.end_date)]
  const days: { date: Date; punches: Punch[] }[] = []
  // date is moved forward in place, hence the copy in each entry; without it all entries would end
  // up on the same day. Stepping with setDate keeps to local days when the clocks change, and the
  // walk stops at 400 days however long the period is.
  for (const date = first; date <= last && days.length < 400; date.setDate(date.getDate() + 1))
    days.push({ date: new Date(date), punches: punchesOn(userId, date) })
  return days
}
/**
 * getDay counts from 0 for Sunday, which is why the weekday characters begin with 日.
 */
const dayRow = ({ date, punches }: { date: Date; punches: Punch[] }) => ({
  day: dayText(date),
  day_str: `${dayText(date)} 星期${'日一二三四五六'[date.getDay()]}`,
  state: dayState(punches),
})

function totals(ask: Ask) {
  const today = new Date()
  // Days still to come are dropped before counting, so asking for a whole month at its start
  // doesn't add its later days to the totals.
  const days = daysOf(ask).filter(({ date }) => date <= today)
  const detail = days.map(dayRow)
  const punches = days.flatMap((day) => day.punches)
  // count works on days and punched on single punches. A day of state 2 adds to both cq_count and
  // wq_count.
  const count = (...states: number[]) => detail.filter(({ state }) => states.includes(state)).length
  const punched = (...states: number[]) => punches.filter(({ state }) => states.includes(state)).length
  return {
    ...{ cq_count: count(1, 2), xx_count: count(0), wq_count: count(2), kg_count: count(3) },
    ...{ cd_count: punched(2, 11), zt_count: punched(3, 10), qk_count: punched(5), detail },
  }
}

function add(ask: Ask) {
  const { context } = ask.data
  // The fields of this request sit one level deeper, so context takes the place of data before
  // subject reads it.
  const userId = subject({ ...ask, data: context })
  if (!groupOf(userId)) throw new Refusal('该用户不在考勤组')
  const { type, state, is_wq, address, minutes, wd_minutes, zd_minutes, dcsj, kqri } = context
  // The characters 11 to 15 are hour and minute: "2024-05-07 08:58:00" gives "08:58". If clock
  // then returns nothing, the answer is just state 5.
  const own = { sj_time: dcsj.slice(11, 16), state, is_wq, address, value: minutes, wd_minutes, zd_minutes }
  return clock(userId, dayIn(kqri), type, own) ? { state, dcsj, address } : { state: 5 }
}

/**
 * Two periods overlap when each starts no later than the other ends. Both ends count as whole
 * days, so leave from the 3rd to the 5th meets a period that starts on the 5th. Forms without
 * start_date and end_date are judged by start_time and end_time.
 */
const overlaps = ({ start_date, start_time, end_date, end_time }: Form, start: unknown, end: unknown) =>
  dayIn(start_date ?? start_time) <= dayIn(end) && dayIn(end_date ?? end_time) >= dayIn(start)
/** Forms of one kind that weren't refused, for a period. */
const held = (object_id: number, ask: Ask, start: unknown, end: unknown) =>
  recordsOf(object_id, subject(ask)).filter((form) => isHeld(form) && overlaps(form, start, end))
const spanText = ({ start_date, end_date }: Form) => `${String(start_date).slice(0, 10)} 至 ${String(end_date).slice(0, 10)}`

const leavesOf = (ask: Ask) => held(1000, ask, ask.data.date[0], ask.data.date[1])
const tripsOf = (ask: Ask, start: unknown, end: unknown) => held(1060, ask, start, end)

/** What covers a day, of all kinds. */
function covering(ask: Ask) {
  const { start_time, end_time } = ask.data
  const item = ({ id, flow_id }: Form, name: string | undefined, start_end: string, day: string) => ({ id, flow_id, name, start_end, day })
  return [
    ...held(1000, ask, start_time, end_time).map((form) => item(form, LEAVE_NAMES[form.type], spanText(form), `${form.day}天`)),
    ...tripsOf(ask, start_time, end_time).map((form) => item(form, '出差', spanText(form), `${form.duration}天`)),
    ...held(1010, ask, start_time, end_time).map((form) =>
      item(form, '加班', `${form.start_time} 至 ${form.end_time}`, `${form.hour}小时`),
    ),
  ]
}

function overtimeTotals(ask: Ask) {
  const sums: Record<string, number> = {}
  // Of the forms that held lets through, only those in state 2 are summed, while covering lists
  // them in whatever state they are.
  const approved = held(1010, ask, ask.data.start, ask.data.end).filter(({ state }) => state === 2)
  for (const { type, hour, fee } of approved) {
    // type is the index into this list: a form of type 1 with hour 2 and fee 60 adds 2 to
    // holiday_hours and 60 to holiday_fee.
    const kind = ['', 'holiday', 'rest', 'work'][type]
    sums[`${kind}_hours`] = (sums[`${kind}_hours`] ?? 0) + Number(hour)
    sums[`${kind}_fee`] = (sums[`${kind}_fee`] ?? 0) + Number(fee)
  }
  // The zeros come first, so a kind without any form still appears and real sums replace them.
  return { work_hours: 0, rest_hours: 0, holiday_hours: 0, work_fee: 0, rest_fee: 0, holiday_fee: 0, ...sums }
}

/** Attendance groups, clock records and the balance of leave. */
export const attendance: Answers = {
  'OaKqz/GetById': (ask) => groupOf(subject(ask)) ?? null,
  'OaKqz/GetByPage': ({ data }) => {
    const kqsj = hoursOf(data.context.name)
    return { list: kqsj ? [{ kqsj }] : [], total: kqsj ? 1 : 0 }
  },
  'OaKqz/GetKqbc': (ask) => {
    const shift = shiftOf(subject(ask))
    if (!shift) throw new Refusal('该用户不在考勤组')
    return [shift]
  },
  'KqRecord/Add': add,
  'KqRecord/GetDetil': (ask) => {
    const { state } = ask.data
    const punches = daysOf(ask).flatMap((day) => day.punches)
    // Someone with neither punches nor a group gets this single row, whatever state was asked for.
    // A member of a group without punches gets an empty list.
    if (!punches.length && !groupOf(subject(ask))) return [{ type: 0, ls_time: '', sj_time: '', state: 0, xx_kqz: 2 }]
    return state ? punches.filter((punch) => String(punch.state) === String(state)) : punches
  },
  'KqRecord/GetByUserTotal': totals,
  'KqRecord/GetByUserDetail': (ask) =>
    daysOf(ask)
      .map(dayRow)
      .filter(({ state }) => String(state) === String(ask.data.kq_state)),

  'OaWorkOvertime/GetTimesCount': overtimeTotals,
  'RestStatistics/GetUserRest': covering,
  'RestStatistics/GetRestMainDetail': ({ data, person }) => {
    const found = recordsOf(1000, person?.id ?? 0).find(({ id }) => String(id) === String(data.main_id))
    if (!found) throw new Refusal('单据不存在或无权查看')
    return { flow_id: found.flow_id }
  },
  'RestStatistics/GetRestStatistics': (ask) => {
    // Sums by type: two leaves of type 1 with 1.5 and 2 days become one row whose hour is 3.5.
    // Trips carry no leave type and are summed under 14.
    const days = new Map<number, number>()
    const count = (type: number, amount: unknown) => days.set(type, (days.get(type) ?? 0) + Number(amount))
    for (const { type, day } of leavesOf(ask)) count(Number(type), day)
    for (const { duration } of tripsOf(ask, ask.data.date[0], ask.data.date[1])) count(14, duration)
    return [...days].map(([type, hour]) => ({ type, hour }))
  },
  'RestStatistics/GetRecordDetail': (ask) =>
    leavesOf(ask)
      .filter(({ type }) => String(type) === String(ask.data.type))
      .map(({ id, type, day, start_date, state }) => ({
        main_id: id,
        type_child: type,
        duration: day,
        date: start_date,
        check_state: state === 2 ? 1 : 0,
      })),
  'TripRecord/GetSummaryByUser': (ask) => ({
    record_list: tripsOf(ask, ask.data.start, ask.data.end).map((form) => ({
      ...{ id: form.id, type_child: 0, duration: form.duration, str_duration: `${form.duration}天` },
      ...{ start_and_end: spanText(form), check_state: form.state === 2 ? 1 : 0 },
    })),
  }),
}
