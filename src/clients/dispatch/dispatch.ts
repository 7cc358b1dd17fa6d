import { byEdition } from '../runtime-config'
import { type CommandRoad, command, commandClient } from './command'
import type { DispatchTripRecord, Id, Period } from './records'

const ADDRESS = { enterprise: 'serviceURL', manager: 'serviceURL', dispatch: 'lineBusURL' } as const
export const dispatchRoad = (): CommandRoad => ({
  envelope: 'testServer',
  address: byEdition(ADDRESS),
  method: 'post',
  failure: 'rejects',
})

const errorsOf = <Row>() => command<Period & { line_list: Id }, { items: Row[] }>()

/** Trips, exceptions and messages to vehicles. */
export const DispatchCommandClient = commandClient(dispatchRoad, {
  get_custom_sms: command<object, { items: { ID: Id; msg: string; i_creator: Id }[] }>(),
  send_vehicle_sms: command<{ vehicle_list: Id; content: string }>(),

  get_error_scheduling: errorsOf<ExceptionShiftRecord>(),
  get_error_alarm: errorsOf<AlarmExceptionRecord>(),
  get_error_equipment: errorsOf<DeviceExceptionRecord>(),
  get_error_person: errorsOf<PersonExceptionRecord>(),
  get_lack_type: command<object, { items: { Id: Id; common_name: string }[] }>(),
  update_handle_state: command<{ id: Id }>(),
  update_alarm_bz: command<{ dispatch_id: Id; bz: string; i_bz_type: Id }>(),
  update_alarm_state: command<{ alarm_id: Id; txt: string; type: 0 | 1 }>(),
  update_error_repair: command<{ vehicle_id: Id; line_id: Id; anomaly_gen_time: string }>(),
  update_error_state: command<{ id: Id; state: string }>(),

  get_stop_work_info: command<{ vehicle_id: Id; line_id: Id; key_time: string }, { items: DispatchTripRecord[] }>(),
  stop_work_batch: command<{ dispatch_ids: string }>(),
  stop_work: command<{ vehicle_id: Id; departure_time: string; type: number; dispatch_id: Id }>(),
  replace_vehicle: command<Period & { line_id: Id; old_vehicle_id: Id; new_vehicle_id: Id; i_driver_id: Id; bz: string }>(),

  sys_recalculation: command<Period & { id: Id }>(),
  add_dispatch_info: command<TripWriteParams>(),
  modify_dispatch_info: command<{ id: Id } & TripWriteParams>(),
  get_station_crossing_info: command<Period & { vehicle_id: Id; page_index: Id; page_size: Id }, { items: StationCrossingRecord[] }>(),
  get_dispatch_record_modify: command<{ id: Id }, { items: Record<string, string>[] }>(),
  get_send_record_info: command<Period & { vehicle_id: Id }, { items: Record<string, string>[] }>(),
})

/** The fields of a trip as the form writes them. */
export interface TripWriteParams {
  line_id: Id
  vehicle_id: Id
  driver_id: Id
  task_id: string
  dispatch_start_time: string
  dispatch_end_time: string
  true_start_time: string
  true_end_time: string
  start_station_id: Id
  end_station_id: Id
  dispatch_odometer: string
  bz_type: number
  bz_text: string
}

interface ExceptionRecord {
  line_id: string
  line_name: string
  vehicle_id: string
  vehicle_code: string
  anomaly_gen_time: string
}

export interface ExceptionShiftRecord extends ExceptionRecord {
  e_id: string
  i_id: string
  current_state: string
  error_type: string
  departure_time: string
  do_state: string
  [field: string]: string
}

export interface AlarmExceptionRecord extends ExceptionRecord {
  e_id: string
  i_id: string
  driver_id: string
  task_number: string
  error_type: string
  departure_time: string
  do_state: string
  alarm_gen_time: string
  msg: string
  next_departure_time: string
  next_departure_arrive_time: string
}

export interface DeviceExceptionRecord extends ExceptionRecord {
  e_id: string
  current_state: string
  recovery_time: string
  [field: string]: string
}

export interface PersonExceptionRecord extends ExceptionRecord {
  check_state: string
  recent_driver: string
  recent_time: string
}

/** One passage of a vehicle through a station. */
export interface StationCrossingRecord {
  veh_no_code: string
  lname: string
  LineTypeName: string
  name: string
  edate: string
  odate: string
  stoptime: string
  runtime: string
  mileage: string
}
