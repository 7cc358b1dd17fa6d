import { type CommandRoad, command, commandClient } from './command'
import type { Id, NamedValue, VehicleLiveRecord } from './records'

const road: CommandRoad = { envelope: 'Server', address: 'serviceURL', method: 'get', timeout: 15_000 }

/** Live records of chosen vehicles and the figures of the fleet. */
export const VehicleStatsCommandClient = commandClient(road, {
  /** Ids joined by ",". */
  get_user_vehicle: command<{ vehicle_id: Id }, { items: VehicleLiveRecord[] }>({ ...road, envelope: 'testServer' }),

  get_vehicle_top_data: command<void, { items: NamedValue[] }>(),
  get_vehicle_kind_info: command<void, { all_count: Id; items: NamedValue[] }>(),
  get_vehicle_age_info: command<void, { avg_age: Id; items: NamedValue[] }>(),
  get_vehicle_long_info: command<void, { items: NamedValue[] }>(),
  get_mileage_duration_analysis: command<void, { items: { date: string; mileage: Id; duration: Id }[] }>(),
})
