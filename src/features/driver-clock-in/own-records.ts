import { DriverCommandClient, NO_DRIVER, namesDriver } from '@/clients/dispatch/driver'
import type { Period } from '@/clients/dispatch/records'
import { byEdition } from '@/clients/runtime-config'
import type { ClockRecordsReply } from './use-driver-months'

const COMMANDS = {
  enterprise: 'get_driver_kq_detail_ex',
  manager: 'get_driver_kq_detail_ex',
  dispatch: 'get_driver_kq_detail',
} as const

/** The clock records of the driver who has signed in. Without one the service would tell everybody's: then it isn't asked. */
export async function askOwnRecords(period: Period): ClockRecordsReply {
  if (!(await namesDriver())) return { content: { result: '', describle: NO_DRIVER, items: [] } }
  return DriverCommandClient[byEdition(COMMANDS)](period)
}
