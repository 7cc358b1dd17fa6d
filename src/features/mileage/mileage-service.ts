import type { CommandFailure } from '@/clients/dispatch/command'
import { type MileageQuery, type MileageRecord, ScheduleCommandClient } from '@/clients/dispatch/schedule'
import { byEdition } from '@/clients/runtime-config'

interface MileagePage {
  result: string | number
  describle: string
  /** Kilometres over all pages; only the enterprise edition's command counts them. */
  total_mileage?: number
  list?: MileageRecord[]
  items?: MileageRecord[]
}
type Ask = (query: MileageQuery) => Promise<{ content: MileagePage } | CommandFailure>

const older: Ask = (query) => ScheduleCommandClient.get_vehicle_mileage(query)
const ASK = {
  enterprise: (query) => ScheduleCommandClient.get_vehicle_mileage_detail(query),
  manager: older,
  dispatch: older,
} satisfies Record<string, Ask>

/** The command of this edition; its rows are in `rowsOf`. */
export const askMileage: Ask = (query) => byEdition<Ask>(ASK)(query)
export const rowsOf = ({ list, items }: MileagePage): MileageRecord[] | undefined => list ?? items
