import type { AlarmRecord } from '@/clients/dispatch/vehicle-line'
import { getGrandcode } from './alarm-rules'

export const alarmFacts = (alarm: Partial<AlarmRecord>): [label: string, value: unknown][] => [
  ['车牌号', alarm.grandcode],
  ['车辆ID', alarm.ID],
  ['所属组织', getGrandcode(alarm.vehgroup)],
  ['所属线路', alarm.Linename],
  ['报警类型', alarm.Alarm_name],
  ['报警时间', alarm.Postime],
  ['时速(km/h)', alarm.over_speed],
  ['限速(km/h)', alarm.common_speed],
  ['地址', alarm.Address],
]
