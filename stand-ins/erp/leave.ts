import { type Answers, type Ask, Refusal } from '../answers.ts'
import type { Person } from '../company/people.ts'
import { type Form, forms, mayStandIn, recordsOf } from './forms.ts'

const DAY = 86_400_000
const HOUR = 3_600_000
const YEARLY = 5
const TIME_OFF = 13
const YEARLY_DAYS = 5

/** Whose days or hours are asked for. */
export function subject({ data, person }: Ask): number {
  const by = person as Person
  const id = Number(data.user_id ?? by.id)
  if (id !== by.id && !mayStandIn(by)) throw new Refusal('无权查看他人数据')
  return id
}
/** Under review or passed. */
export const isHeld = ({ state }: Form): boolean => [1, 2].includes(state)

/** Days come with a blank, a time or a half day behind them. */
const dayOf = (text: unknown) => String(text ?? '').slice(0, 10)
const timeOf = (text: unknown) =>
  Date.parse(
    String(text ?? '')
      .trim()
      .replace(' ', 'T'),
  )

/** Days from half day to half day, both counted. */
function daysOf({ start_date, end_date, start_time = 1, end_time = 2 }: Form): number {
  const days = (Date.parse(dayOf(end_date)) - Date.parse(dayOf(start_date))) / DAY + (Number(end_time) - Number(start_time) + 1) / 2
  if (!(days > 0)) throw new Refusal('开始时间必须小于结束时间')
  return days
}
function hoursOf(start: unknown, end: unknown): number {
  const hours = (timeOf(end) - timeOf(start)) / HOUR
  if (!(hours > 0)) throw new Refusal('开始时间必须小于结束时间')
  return Math.round(hours * 100) / 100
}

function balanceOf(userId: number, year: string): number {
  const taken = recordsOf(1000, userId).filter(
    (one) => isHeld(one) && Number(one.type) === YEARLY && dayOf(one.start_date).startsWith(year),
  )
  return taken.reduce((left, { day }) => left - Number(day), YEARLY_DAYS)
}

/** Pay for an hour by type of day: working day, rest day, public holiday. */
const PAY = [30, 40, 60]
/** 张伟 has no pay agreed; drivers don't ask for overtime on their rest days. */
const WITHOUT_PAY = 1003
const DRIVER = 1004

const ruleOf = (userId: number) => ({
  max_fee: 480,
  types: PAY.map((value, at) => ({
    type: at + 1,
    is_allow: userId === DRIVER && at === 1 ? 2 : 1,
    fees: userId === WITHOUT_PAY ? [] : [{ min: 0, max: 24, value }],
  })),
})
function payFor(userId: number, type: unknown, start: unknown, end: unknown) {
  const rule = ruleOf(userId).types.find((one) => one.type === Number(type))
  if (rule?.is_allow !== 1) throw new Refusal('该加班类型不可申请')
  const work_hours = hoursOf(start, end)
  if (dayOf(start) !== dayOf(end)) throw new Refusal('开始时间和结束时间只能选择同一天')
  const [fee] = rule.fees
  return { work_hours, work_fee: fee ? Math.round(work_hours * fee.value * 100) / 100 : null }
}

const OVERTIME = ['', '节假日加班', '休息日加班', '工作日加班']

/** Lengths, balances and pay behind the leave, trip and overtime forms. */
export const leave: Answers = {
  'RestManage/GetRestHour'(ask) {
    subject(ask)
    const { type, start_date, end_date } = ask.data
    const isOuting = Number(type) === 1
    const total_time = isOuting ? hoursOf(start_date, end_date) : daysOf(ask.data)
    return { total_time, str_time: `${total_time}${isOuting ? '小时' : '天'}` }
  },
  'LeaveBalance/GetYearBalanceByUser': (ask) => balanceOf(subject(ask), String(new Date().getFullYear())),
  'TripRecord/GetTripDays'(ask) {
    subject(ask)
    const total_duration = daysOf(ask.data)
    return { total_duration, str_total_duration: `${total_duration}天` }
  },
  'OaJbgz/GetUserRule': (ask) => ruleOf(subject(ask)),
  'OaWorkOvertime/GetTimesData': (ask) => payFor(subject(ask), ask.data.type, ask.data.start, ask.data.end),
  'OaWorkOvertime/GetList': (ask) => {
    const { user_ids, states, type, start_time, end_time } = ask.data
    return user_ids
      .flatMap((user_id: unknown) => recordsOf(1010, subject({ ...ask, data: { user_id } })))
      .filter((form: Form) => !states || states.includes(form.state))
      .filter((form: Form) => !type || String(form.type) === String(type))
      .filter((form: Form) => !start_time || (timeOf(form.start_time) >= timeOf(start_time) && timeOf(form.start_time) <= timeOf(end_time)))
      .map((form: Form) => ({ ...form, type_name: OVERTIME[form.type] }))
  },
}

/** What the service works out itself before it files a form, whatever came with it. */
const reckoned: Record<string, (form: Form, person: Person) => Form> = {
  'RestManage/SetRecord'(form, person) {
    // The manager edition counts all but yearly leave in hours.
    if (String(form.start_date).includes(':')) return { day: hoursOf(form.start_date, form.end_date).toFixed(2) }
    const day = daysOf(form)
    const type = Number(form.type)
    if (type === YEARLY && day > balanceOf(form.person_id ?? person.id, dayOf(form.start_date).slice(0, 4)))
      throw new Refusal('年假余额不足')
    if (type !== TIME_OFF || !form.overtime_id) return { day }
    const order = recordsOf(1010, person.id).find((one) => isHeld(one) && String(one.id) === String(form.overtime_id))
    if (!order) throw new Refusal('关联的加班单无效')
    return { day, overtime_name: order.title }
  },
  'OaWorkOvertime/CreateOrUpdateReq'(form, person) {
    // The manager edition agrees on the pay with the form itself.
    const hour = hoursOf(form.start_time, form.end_time)
    if ('standard' in form) return { hour: hour.toFixed(2), fee: (hour * Number(form.standard)).toFixed(2) }
    const { work_hours, work_fee } = payFor(Number(form.user_id ?? person.id), 4 - Number(form.type), form.start_time, form.end_time)
    if (work_fee === null) throw new Refusal('该申请人未安排加班规则,请联系管理员添加')
    return { hour: work_hours, fee: work_fee }
  },
  'TripRecord/Create': (form) => ({ duration: daysOf(form) }),
  'OaOfficeTravel/SetRecord': (form) => ({ hours: hoursOf(form.start_time, form.end_time) }),
}

/** These forms are filed like all others, but with the service's own figures. */
export const withLengths: Answers = {}
for (const [name, reckon] of Object.entries(reckoned))
  withLengths[name] = (ask) => {
    const { form_data, ...rest } = ask.data.context
    const context = { ...rest, form_data: { ...form_data, ...reckon(form_data, ask.person as Person) } }
    return forms[name]?.({ ...ask, data: { context } })
  }
