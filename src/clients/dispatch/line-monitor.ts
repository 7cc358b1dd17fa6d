import { byEdition } from '../runtime-config'
import { command, commandClient } from './command'
import type { Id } from './records'

const ADDRESS = { enterprise: 'URLNp', manager: 'serviceURL', dispatch: 'busLine' } as const

/** Live figures of one line. */
export const LineMonitorCommandClient = commandClient(
  () => ({ envelope: 'LineServer', address: byEdition(ADDRESS), method: 'get', timeout: 30_000 }),
  {
    get_Line_Vehicles: command<{ line_id: Id; last_station_id: Id; up_down: string; type: 1 }, { items: LineVehicleEntry[] }>(),
    get_current_line_info: command<{ line_id: Id }, LineFigures>(),
  },
)

/** A vehicle's place along the stations of one direction: `idx` whole stations and the fraction `rat` of the next stretch. */
export interface LineVehicleEntry {
  vid: Id
  vcode: string
  idx: string
  rat: string
  /** 2 operating, 3 not operating, 0 offline. */
  on?: Id
}

export interface LineFigures {
  VehicleCount: Id
  VehicleCountUP: Id
  VehicleCountDown: Id
  VehicleCountOperationOff: Id
  VehicleCountOff: Id
  CompleteDispatchCount: Id
  CurrentDispatchCount: Id
  CurrentCompleteDispatchCount: Id
  current_start_dispatch_count: Id
  FirstDispatchUp: string
  LastDispatchUp: string
  FirstDispatchDown: string
  LastDispatchDown: string
}
