import { byEdition, runtimeConfig } from '../runtime-config'
import { type CommandFailure, type CommandReply, type CommandRoad, command, commandClient, sendCommand } from './command'
import type { DriverClockRecord, Id, Period } from './records'

const ADDRESS = { enterprise: 'serviceURL', manager: 'serviceURL', dispatch: 'WBtestUrl' } as const
const road = (): CommandRoad => ({ envelope: 'testServer', address: byEdition(ADDRESS), method: 'post', failure: 'body' })

const commands = commandClient(road, {
  get_departure_time_kind: command<{ line_id: Id }, { items: DepartureTemplate[] }>(),
  get_departure_time_detail: command<{ line_id: Id; departurekind_id: Id }, { items: DepartureTimetable[] }>(),
  get_vehicle_day_dispatch: command<Period & { line_id: Id; departurekind_id: Id }, { items: ScheduleEntry[] }>(),
  save_line_scheme: command<SchemeChange>(),

  get_vehicle_mileage_detail: command<MileageQuery, { total_mileage: number; list: MileageRecord[] }>(),
  get_vehicle_mileage: command<MileageQuery, { items: MileageRecord[] }>(),

  get_kq_distance: command<void, { set?: ClockRule; distance?: Id }>(),
  set_kq_distance: command<{ distance: Id; kq_type?: Id; enable?: Id }>(),
  get_kq_type_count: command<Period, { kq_count: Id; late_kq_count: Id; no_kq_count: Id }>(),
  get_driver_kq_sum_count: command<Period & { i_kq_state: Id; page_index?: number; page_count?: number }, { items: DriverClockCount[] }>(),
})

type ClockRecords = CommandReply<{ items: DriverClockRecord[] }> | CommandFailure

/** Schedules, mileage and the attendance of all drivers. */
export const ScheduleCommandClient = {
  ...commands,

  /** Clock records of all drivers; with an id those of one. The settings may name others than the signed-in user to ask for him. */
  get_driver_kq_detail_ex(period: Period, driver_id?: Id): Promise<ClockRecords> {
    const cmd = 'get_driver_kq_detail_ex'
    const { kqDetailServerId, kqDetailUserId, testServer } = runtimeConfig
    const { server_id, user_id } = testServer.head
    const ids = { server_id: kqDetailServerId || server_id, user_id: kqDetailUserId || user_id }
    // A manager who drives as well is named in the shared head: that would narrow the answer to him.
    const head = driver_id === undefined ? { ...testServer.head, driver_id } : { cmd, ...ids, isCompress: false, driver_id }
    const own = { head }
    return sendCommand(road(), cmd, period, own) as Promise<ClockRecords>
  },
}

/** One vehicle and one driver on a task of the day. */
export interface ScheduleEntry {
  id: Id
  i_vehicleId: Id
  vehicle_name: string
  veh_no_code: string
  i_driverId: Id
  name: string
  taskid: Id
  day_type: Id
  day_type_text: string
  up_time: string
  down_time: string
}

export interface DepartureTemplate {
  ID: Id
  Type_name: string
}
interface DepartureTimetable {
  departureTimeTaskModels: DepartureTask[]
}
export interface DepartureTask {
  task_id: Id
  departureTimeTaskDetailModels: { name: string; time: string }[]
}

interface SchemeChange {
  line_id: Id
  delete_list?: { i_vehicleId: Id; i_driverId: Id }[]
  insert_list?: {
    i_vehicleId: Id
    i_driverId: Id
    i_lineid: Id
    i_taskId: Id
    date: string
    day_type: Id
    templeteID: Id
  }[]
  begin_time: string
  end_time: string
}

export interface MileageQuery {
  begin_time: string
  end_time: string
  /** 0: one row for each vehicle, 1: one for each vehicle and day. */
  type: 0 | 1
  vehicle_ids: string
  pageindex: number
  pagesize: number
  driver_ids?: string
}

export interface MileageRecord {
  vehicle_id: Id
  vehicle_group: string
  vehicle_name: string
  vehicle_code: string
  total_mileage: Id
  operation_mileage: Id
  no_operation_mileage: Id
  begin_time: string
  end_time: string
  date?: string
  driver_name?: string
}

interface ClockRule {
  /** Metres. */
  distance: Id
  /** 1: clocking on the phone is on. */
  enable: Id
  kq_type: Id
}

export interface DriverClockCount {
  driver_id: Id
  driver_name: string
  late_count: Id
  late_min: Id
  no_count: Id
}
