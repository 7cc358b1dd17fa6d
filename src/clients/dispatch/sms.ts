import { command, commandClient } from './command'
import type { Id } from './records'

/** Text messages to vehicles, on a service of their own. */
export const SmsCommandClient = commandClient(
  { envelope: 'BusSMSServer', address: 'busSMSURL', method: 'get', timeout: 30_000 },
  { send_sms_info: command<{ vehicleid: Id; sms: string; type?: Id }>() },
)
