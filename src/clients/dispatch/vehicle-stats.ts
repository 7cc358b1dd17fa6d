import { listOf } from '@/utils/list-of'
import { isOk } from '../reply'
import { type CommandRoad, command, commandClient } from './command'
import type { Id, NamedValue, VehicleLiveRecord } from './records'

const road: CommandRoad = { envelope: 'Server', address: 'serviceURL', method: 'get', timeout: 15_000 }

const client = commandClient(road, {
  get_user_vehicle: command<{ vehicle_id: Id }, { items: VehicleLiveRecord[] }>({ ...road, envelope: 'testServer' }),

  get_vehicle_top_data: command<void, { items: NamedValue[] }>(),
  get_vehicle_kind_info: command<void, { all_count: Id; items: NamedValue[] }>(),
  get_vehicle_age_info: command<void, { avg_age: Id; items: NamedValue[] }>(),
  get_vehicle_long_info: command<void, { items: NamedValue[] }>(),
  get_mileage_duration_analysis: command<void, { items: { date: string; mileage: Id; duration: Id }[] }>(),
})

/** The ids travel in the address, and servers refuse long ones. */
const MOST_IDS = 500

/** Live records for ids joined by ",", in their order. More than one request can carry are asked for in parts; one bad part fails all. */
async function get_user_vehicle({ vehicle_id }: { vehicle_id: Id }): ReturnType<typeof client.get_user_vehicle> {
  const ids = String(vehicle_id).split(',')
  const parts = Array.from({ length: Math.ceil(ids.length / MOST_IDS) }, (_, i) => ids.slice(i * MOST_IDS, (i + 1) * MOST_IDS).join())
  const replies = await Promise.all(parts.map((part) => client.get_user_vehicle({ vehicle_id: part })))
  const items: VehicleLiveRecord[] = []
  for (const reply of replies) {
    if (!isOk(reply)) return reply
    items.push(...listOf(reply.content.items))
  }
  return { content: { result: '200', describle: '', items } }
}

/** Live records of chosen vehicles and the figures of the fleet. */
export const VehicleStatsCommandClient = { ...client, get_user_vehicle }
