import type { Edition } from '@/clients/runtime-config'
import type { Choosable } from './month-page'

/** How one of the range calendars departs from the plain one. */
interface RangeCalendarRule {
  choosable?: Choosable
  /** One tap is the whole choice. */
  singleDay?: true
  /** A range may end in another month than it begins. */
  overMonths?: true
  /** Days before today on which the range begins until one was chosen anywhere. */
  daysBack?: number
  /** The button beside "确定"; "取消" takes the place of the summary. */
  beside?: '取消' | '全部'
  /** A range that nobody touched is reported with its times, even where times can't be chosen. */
  untouchedWithTimes?: true
  /** The time picker opens on its own last value, not on the line's time. */
  pickerRemembers?: true
  /** Takes over a remembered range without times as it is. */
  keepsBlankTimes?: true
  /** Days that even a remembered range may not exceed. */
  longest?: number
  /** Minutes above which the user is asked, since the answer takes long. */
  asksAbove?: number
  /** Its own inputs, not the range last confirmed in any calendar, are where it opens. */
  ownRange?: true
  /** Says that it closes after a confirmation too. */
  closesAloud?: true
}

const TIMED_WEEK: RangeCalendarRule = { daysBack: 7, untouchedWithTimes: true, pickerRemembers: true, keepsBlankTimes: true }

const RANGE_CALENDARS = {
  LimitedRangeCalendar: {
    enterprise: { singleDay: true, choosable: 'toMonthEnd', beside: '取消', longest: 31 },
    manager: { beside: '取消', longest: 31 },
    dispatch: { beside: '取消', longest: 31 },
  },
  RangeCalendar: { untouchedWithTimes: true },
  WeekRangeCalendar: { enterprise: { daysBack: 7, closesAloud: true }, manager: { closesAloud: true }, dispatch: {} },
  TimedWeekRangeCalendar: TIMED_WEEK,
  AnnouncementRangeCalendar: TIMED_WEEK,
  ApprovalRangeCalendar: { daysBack: 7, choosable: 'everyDay', overMonths: true, beside: '全部', ownRange: true, closesAloud: true },
  AlarmSpanCalendar: { overMonths: true, asksAbove: 60 },
} satisfies Record<string, RangeCalendarRule | Record<Edition, RangeCalendarRule>>

export type RangeCalendarName = keyof typeof RANGE_CALENDARS

export function rangeCalendar(name: RangeCalendarName, edition: Edition): RangeCalendarRule {
  const rule: RangeCalendarRule | Record<Edition, RangeCalendarRule> = RANGE_CALENDARS[name]
  return 'enterprise' in rule ? rule[edition] : rule
}
