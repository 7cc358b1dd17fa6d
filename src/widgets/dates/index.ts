import { type FunctionalComponent, h } from 'vue'
import RangePopup from './RangePopup.vue'
import type { RangeCalendarName } from './range-calendars'

type Inputs = Omit<InstanceType<typeof RangePopup>['$props'], 'kind' | `on${string}`>
type Events = { 'on-sureSelectTime': (start: string, end: string) => void; closeShow: () => void; closeClear: () => void }
const calendar =
  (kind: RangeCalendarName): FunctionalComponent<Inputs, Events> =>
  (_, { attrs }) =>
    h(RangePopup, { ...attrs, kind })

export const LimitedRangeCalendar = calendar('LimitedRangeCalendar')
export const RangeCalendar = calendar('RangeCalendar')
export const WeekRangeCalendar = calendar('WeekRangeCalendar')
export const TimedWeekRangeCalendar = calendar('TimedWeekRangeCalendar')
export const AnnouncementRangeCalendar = calendar('AnnouncementRangeCalendar')
export const ApprovalRangeCalendar = calendar('ApprovalRangeCalendar')
export const AlarmSpanCalendar = calendar('AlarmSpanCalendar')
export { default as DateTimePicker } from './DateTimePicker.vue'
export { default as DayCalendar } from './DayCalendar.vue'
export { default as SelectDate } from './SelectDate.vue'
