import { type FunctionalComponent, h } from 'vue'
import RangePopup from './RangePopup.vue'
import type { RangeCalendarName } from './range-calendars'

type Props = InstanceType<typeof RangePopup>['$props']
/** Templates write the name of its event in another way. */
type Inputs = Omit<Props, 'kind'> & { onOnSureSelectTime?: Props['onOn-sureSelectTime'] }
const calendar =
  (kind: RangeCalendarName): FunctionalComponent<Inputs> =>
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
