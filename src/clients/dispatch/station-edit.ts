import { command, commandClient } from './command'
import type { Id } from './records'
import { stationCommands, stationRoad } from './station'

export const StationEditCommandClient = commandClient(stationRoad, {
  ...stationCommands,
  /** The line's shape in satellite coordinates; here "0" is up and "1" down. */
  get_line_anchor_info: command<{ line_id: Id; up_down_type: '0' | '1' }, { items: { Lat: number; Lon: number }[] }>(),
  update_station_lat_lng: command<{ station_id: Id; i_type: number; lng: string; lat: string; dist: Id; angle: Id }>(),
  add_line_station_for_app: command<StationFields & { line_id: number; up_down_type: Id; line_stat_seq: number }>(),
  update_station_for_app: command<StationFields & { station_id: Id }>(),
  add_batch_line_station_for_app: command<{ line_id: number; up_down_type: Id; items: BatchStation[]; stat_remark: string }>(),
})

export interface StationFields {
  station_simple_name: string
  station_name: string
  lng_in: Id | null
  lat_in: Id | null
  lng: Id | null
  lat: Id | null
  lng_out: Id | null
  lat_out: Id | null
  direction: Id | null
  radius: Id
  remark: string
}

export interface BatchStation {
  station_simple_name: string
  station_name: string
  stat_radius: Id
  line_stat_seq: number
  /** A chosen place comes as a list of one name. */
  selectName: string | [string]
}
