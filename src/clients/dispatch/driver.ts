import { byEdition, runtimeConfig } from '../runtime-config'
import { readSetting, storedRecord } from '../settings'
import { currentDriverId, storedLogin, toldDriverId } from '../user'
import { command, commandClient } from './command'
import type { DriverClockRecord, Id, NamedValue, Period } from './records'
import type { ScheduleEntry } from './schedule'

/** Whether the stored driver takes the place of one whom the envelope names already. */
const OVERRULES = { enterprise: false, manager: true }
/** The dispatch edition's login alone says who drives. */
const storedDriver = {
  enterprise: currentDriverId,
  manager: currentDriverId,
  dispatch: () => String(storedRecord<{ driver_id?: Id }>('UserInfo', {}).driver_id || ''),
}

/** The dispatch edition's login is no more than an account. Elsewhere that is none. */
const LOGIN = { enterprise: storedLogin, manager: storedLogin, dispatch: () => readSetting('UserInfo') }
const hasLogin = (): boolean => !!byEdition<() => unknown>(LOGIN)()

function nameDriver(): void {
  const { head } = runtimeConfig.DriverServer
  if (head.driver_id && !byEdition(OVERRULES)) return
  const id = byEdition(storedDriver)()
  // A device that knows of no login leaves the word to the page's address.
  if (id || hasLogin()) head.driver_id = id
}

/** What a user reads for whom there is no driver to ask. */
export const NO_DRIVER = '请以司机身份登录'

/** Whether there is a driver to ask for: an envelope that names nobody might bring everybody's records. */
export async function namesDriver(): Promise<boolean> {
  nameDriver()
  const { head } = runtimeConfig.DriverServer
  if (!head.driver_id && !hasLogin()) {
    // Perhaps only the phone app knows who has signed in. Whoever does so here before it answers is somebody else.
    const told = await toldDriverId()
    if (!hasLogin()) head.driver_id ||= told
    nameDriver()
  }
  return !!head.driver_id
}

/** What a driver asks about himself: the envelope names him. */
export const DriverCommandClient = commandClient(
  { envelope: 'DriverServer', address: 'serviceURL', method: 'get', timeout: 30_000, prepare: nameDriver },
  {
    get_driver_vehicle: command<Period, { items: { vehicle_id: Id; vehicle_name: string }[] }>(),
    get_driver_day_dispatch: command<Period, { items: DriverScheduleEntry[] }>(),

    get_driver_kq_detail: command<Period, { items: DriverClockRecord[] }>(),
    get_driver_kq_detail_ex: command<Period, { items: DriverClockRecord[] }>(),
    get_kq_distance: command<object | undefined, { distance: Id }>(),
    insert_driver_kq: command<{ card_id: Id; vehicle_id: Id }>(),

    get_vehicle_change_state: command<void, { items: NamedValue[] }>(),
    get_vehicle_state_info: command<VehicleOfDriver, { state: Id; items: VehicleStateRequest[] }>(),
    /** Stored when `items` is 1. */
    add_vehicle_state: command<VehicleOfDriver & { key_value: Id }, { items: Id }>(),

    get_driver_today_info: command<Period, { items: NamedValue[] }>(),
    get_driver_kq_info: command<Period, { items: NamedValue[]; index_data: Id }>(),
    get_driver_odomete_chart: command<Period, { items: { date: string; odometer: Id }[]; avg_odometer: Id }>(),
    get_driver_time_chart: command<Period, { items: { date: string; time: Id }[]; avg_time: Id }>(),
    get_driver_speed_chart: command<Period, { items: { date: string; speed: Id }[]; avg_speed: Id; all_odometer: Id; all_time: Id }>(),
  },
)

export interface VehicleOfDriver {
  vehicle_id: Id
  driver_id: Id
  line_id: Id
}

export type DriverScheduleEntry = ScheduleEntry & { i_lineid: Id }

/** A driver's request to put the vehicle into another operating state. */
export interface VehicleStateRequest {
  i_key_value: Id
  c_result: Id
  i_date_receive: string
  d_date_answer: string
  i_answer_user: string
  line_name: string
  veh_no_code: string
  i_driver_id: Id
}
