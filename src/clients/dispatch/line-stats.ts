import { command, commandClient } from './command'
import { dispatchRoad } from './dispatch'
import type { DispatchTripRecord, Id, NamedValue, Period } from './records'

/** Trips by line, vehicle, driver or plan id, and the figures of the line overview. */
export const LineStatsCommandClient = commandClient(
  { envelope: 'Server', address: 'serviceURL', method: 'get', timeout: 30_000 },
  {
    /** A whole company's trips take long. */
    get_dispatch_info: command<TripQuery, { items: DispatchTripRecord[] }>(() => ({ ...dispatchRoad(), timeout: 180_000 })),
    get_dispatch_info_erp: command<
      Period & { dispatch_list: string; type?: number },
      { list?: DispatchTripRecord[]; items?: DispatchTripRecord[] }
    >(dispatchRoad),

    get_line_top_data: command<void, { items: NamedValue[] }>(),
    get_line_long_info: command<void, { items: NamedValue[] }>(),
    get_line_kind_info: command<void, { all_count: Id; items: NamedValue[] }>(),
    get_line_station_info: command<void, { all_count: Id; items: NamedValue[] }>(),
    /** 1: longest first, 2: shortest first. */
    get_average_station_distance: command<{ type: 1 | 2 }, { items: NamedValue[] }>(),
  },
)

/** Trips are asked for by one of the four lists. */
export type TripQuery = Period & ({ vehicle_list: Id } | { line_list: Id } | { driver_id: Id } | { dispatch_list: Id })
