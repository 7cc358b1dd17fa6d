import { DriverCommandClient } from '@/clients/dispatch/driver'
import type { Period } from '@/clients/dispatch/records'
import { byEdition, runtimeConfig } from '@/clients/runtime-config'
import type { ClockRecordsReply } from './use-driver-months'

const COMMANDS = {
  enterprise: 'get_driver_kq_detail_ex',
  manager: 'get_driver_kq_detail_ex',
  dispatch: 'get_driver_kq_detail',
} as const

/** The clock records of the driver who has signed in. The phone app names the driver to the dispatch edition: without one it asks nothing. */
export async function askOwnRecords(period: Period): ClockRecordsReply {
  const command = byEdition(COMMANDS)
  if (command === COMMANDS.dispatch && !runtimeConfig.DriverServer.head.driver_id)
    return { content: { result: '', describle: '请以司机身份登录', items: [] } }
  return DriverCommandClient[command](period)
}
