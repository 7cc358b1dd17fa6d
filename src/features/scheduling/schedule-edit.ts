import type { DepartureTask, ScheduleEntry } from '@/clients/dispatch/schedule'
import type { Id } from '@/clients/erp/types'
import type { HostHandlers } from '@/clients/host/handlers'
import type { Choice } from '@/widgets/fields'

/** What the list hands to the editor. */
export interface ScheduleEditQuery {
  title: '添加排班' | '编辑排班'
  line_id: Id
  lineData?: HostHandlers['native_GetLineData']['answer']
  /** The entry to change. */
  data?: ScheduleEntry
  /** The numbers of its tasks alone: all of it travels in the address. */
  departuretimeList: { departureTimeTaskModels: readonly Pick<DepartureTask, 'task_id'>[] }
  /** All entries of the day, that one included. */
  BusList: readonly ScheduleEntry[]
  /** The template. */
  ModelId?: Id
  startTime: string
}

const WHOLE_DAY = '1'
export const SHIFT_TYPES: readonly Choice[] = ['全天', '上午', '下午', '晚上', '早上'].map((name, at) => ({ id: `${at + 1}`, name }))

export type NewEntry = Pick<ScheduleEntry, 'i_vehicleId' | 'i_driverId' | 'taskid' | 'day_type'>

/** Why an entry can't stand beside those of the day; '' when it can. Ids are numbers or texts. */
export function clashOf(entry: NewEntry, others: readonly NewEntry[]): string {
  const same = (other: NewEntry, field: keyof NewEntry) => String(other[field]) === String(entry[field])
  for (const other of others) {
    if (same(other, 'i_vehicleId') && same(other, 'i_driverId')) return '已有重复车辆司机排班'
    // Duties that are stored without a task share none.
    if (entry.taskid && same(other, 'taskid') && (String(entry.day_type) === WHOLE_DAY || same(other, 'day_type')))
      return '任务号，班次类型有重复'
  }
  return ''
}
