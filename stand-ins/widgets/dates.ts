import {
  AlarmSpanCalendar,
  ApprovalRangeCalendar,
  DateTimePicker,
  DayCalendar,
  LimitedRangeCalendar,
  RangeCalendar,
  SelectDate,
  TimedWeekRangeCalendar,
  WeekRangeCalendar,
} from '@/widgets/dates/index.ts'
import type { Entries } from './entry.ts'

const month = { timelimit: 31, rangeTxt: '最多可选31天' }
const events = ['on-sureSelectTime', 'closeShow', 'closeClear']
const days = { ...month, ifshowdhm: false }

export const dates: Entries = {
  LimitedRangeCalendar: { widget: LimitedRangeCalendar, events, cases: { 日期: days, 时间: month } },
  RangeCalendar: { widget: RangeCalendar, cases: { 日期: days, 时间: month } },
  WeekRangeCalendar: { widget: WeekRangeCalendar, events, cases: { 日期: days, 任意日期: { ...days, timefree: true } } },
  TimedWeekRangeCalendar: { widget: TimedWeekRangeCalendar, events, cases: { 时间: month } },
  ApprovalRangeCalendar: { widget: ApprovalRangeCalendar, events, cases: { 日期: days } },
  AlarmSpanCalendar: { widget: AlarmSpanCalendar, events, cases: { 时间: {} } },
  DayCalendar: { widget: DayCalendar, cases: { 过去: { startTime: '2024-3-5' }, 将来: { choosable: 'fromToday' } } },
  SelectDate: { widget: SelectDate, cases: { 发车时间: { titleName: '发车时间' } } },
  DateTimePicker: { widget: DateTimePicker, cases: { 开始时间: { title: '开始时间' } } },
}
