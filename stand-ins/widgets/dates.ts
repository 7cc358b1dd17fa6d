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
import MonthArrows from '@/widgets/dates/MonthArrows.vue'
import MonthCalendar from '@/widgets/dates/MonthCalendar.vue'
import type { Entries } from './entry.ts'

const month = { timelimit: 31, rangeTxt: '最多可选31天' }
const events = ['on-sureSelectTime', 'closeShow', 'closeClear']
const days = { ...month, ifshowdhm: false }
const today = new Date().toLocaleDateString('sv')
const dots = { records: [today], dayOf: (day: string) => day, dotOf: () => 'is-green' }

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
  MonthCalendar: { widget: MonthCalendar, cases: { 今天: dots, 指定日期: { ...dots, start: new Date(2024, 4, 1), wanted: '2024-05-07' } } },
  MonthArrows: { widget: MonthArrows, cases: { 月份: { month: '2024-05' } } },
}
