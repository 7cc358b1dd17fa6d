import { byEdition } from '../runtime-config'
import { command, commandClient } from './command'
import type { Id, NamedValue, Period, VehicleTreeNode } from './records'

const ENVELOPE = { enterprise: 'testServer', manager: 'Server', dispatch: 'Server' } as const

/** The line tree, all drivers and their figures, and the dispatch edition's function list. */
export const DriverStatsCommandClient = commandClient(
  () => ({ envelope: byEdition(ENVELOPE), address: 'serviceURL', method: 'get', timeout: 30_000 }),
  {
    get_line_tree_for_app: command<void, { items: VehicleTreeNode }>(),
    get_driver_info_for_app: command<object, { items: { driver_id: Id; driver_name: string }[] }>(),

    get_driver_top_data: command<void, { items: NamedValue[] }>(),
    /** Men first, then women. */
    get_driver_sex_info: command<void, { items: NamedValue[] }>(),
    get_driver_odometer_info: command<Period, { items: NamedValue[] }>(),
    get_driver_hours_info: command<Period, { items: NamedValue[] }>(),
    /** 2: the best, 1: the worst. */
    get_driver_ontime_rate: command<Period & { type: 1 | 2 }, { items: NamedValue[] }>(),

    get_feature_list: command<void, { items: FeatureItem[]; user_items: FeatureItem[] }>(),
    /** `items` is the JSON text of a list of { id, i_seq }. */
    update_user_feature_list: command<{ items: string }, { user_items: FeatureItem[] }>(),
  },
)

/** A tile of the function list. */
export interface FeatureItem {
  id: number
  name: string
  i_type: number
  type_name: string
  /** Address of the tile's picture. */
  paths: string
  i_seq: number
}
