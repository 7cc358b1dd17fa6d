import { byEdition } from '../runtime-config'
import { type CommandRoad, command, commandClient } from './command'
import type { Id, StationRecord } from './records'

export const stationRoad: CommandRoad = { envelope: 'Server', address: 'serviceURL', method: 'get', timeout: 30_000 }

/** The commands that both station clients have. */
export const stationCommands = {
  get_station_info_for_app: command<
    { line_id: Id; up_down_type: string; i_type: string; collect_type: string },
    { items: StationRecord[] }
  >(),
  delete_line_station_for_app: command<{ line_id: Id; up_down_type: Id; station_id: Id; delete_stat: Id }>(),
}

const ADDRESS = { enterprise: 'serviceURL', manager: 'serviceURL', dispatch: 'StationMessageURL' } as const

export const StationCommandClient = commandClient(stationRoad, {
  ...stationCommands,
  reorder_line_stations_for_app: command<{ line_id: Id; up_down_type: Id; station_ids: Id }>(),
  get_station_lines: command<{ station_id: Id }, { items: { station_name: string; station_direction: string; list_lines: string[] } }>(
    () => ({ envelope: 'LineServer', address: byEdition(ADDRESS), method: 'post', failure: 'rejects' }),
  ),
})
