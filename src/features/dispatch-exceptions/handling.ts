import type { DeviceExceptionRecord } from '@/clients/dispatch/dispatch'
import type { Id } from '@/clients/dispatch/records'
import { addMinutes } from '@/utils/date-format'

export type AlarmAction = '批量停班' | '更换车辆' | '允许' | '不允许' | '发送短信' | '忽略' | '查看驾驶员信息' | '查询轨迹'

const MENUS = new Map<string, readonly AlarmAction[]>([
  ['路堵', ['忽略', '查询轨迹']],
  ['纠纷', ['批量停班', '忽略']],
  ['故障', ['批量停班', '更换车辆', '忽略']],
  ['事故', ['批量停班', '更换车辆', '忽略']],
  ['请求排班', ['发送短信', '忽略']],
  ['放空', ['允许', '不允许', '忽略']],
  ['包车', ['批量停班', '忽略']],
  ['加油', ['允许', '不允许', '忽略']],
  ['请求通话', ['查看驾驶员信息', '忽略']],
  ['换车', ['更换车辆', '忽略']],
])

/** What can be done about an alarm of this type. */
export const alarmMenu = (type: string): readonly AlarmAction[] => MENUS.get(type) ?? ['批量停班', '更换车辆', '忽略']

export interface LackTypeRecord {
  Id: Id
  common_name: string
}
/** The code of a remark type; the last one of that name holds. */
export const lackTypeId = <None extends Id>(types: readonly LackTypeRecord[], name: string, none: None): Id =>
  types.filter(({ common_name }) => common_name === name).pop()?.Id ?? none

/** The five minutes before a device came back, or before it was missed when it hasn't. */
export function trackSpan({ recovery_time, anomaly_gen_time }: Pick<DeviceExceptionRecord, 'recovery_time' | 'anomaly_gen_time'>) {
  const endTime = recovery_time || anomaly_gen_time
  return { startTime: addMinutes(endTime, -5), endTime }
}
