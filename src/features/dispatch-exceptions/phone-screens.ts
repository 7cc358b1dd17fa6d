import type { Id } from '@/clients/dispatch/records'
import { pushNextVCOfParameter } from '@/clients/host'
import { byEdition } from '@/clients/runtime-config'

const PATHS = { 轨迹: 'track-playback', 短信: '/sendSMS' }
/** The dispatch edition's phone app goes by the title alone. */
const NAMES_PATH = { enterprise: true, manager: true, dispatch: false }

/** Has the phone app open a vehicle's track or the messages to it. */
export function openForVehicle(title: keyof typeof PATHS, parameter: { id: Id; vehicle_code: string } & Record<string, unknown>): void {
  pushNextVCOfParameter({ title, parameter, ...(byEdition(NAMES_PATH) && { path: PATHS[title] }) })
}
