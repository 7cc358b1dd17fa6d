import type { VehicleStateRequest } from '@/clients/dispatch/driver'
import type { Id } from '@/clients/dispatch/records'

/** `VehicleStateKey`: what a driver can ask a vehicle to be. */
const STATES: Record<string, string> = {
  12306: '路堵',
  12308: '纠纷',
  12312: '营运',
  12321: '故障',
  12322: '事故',
  12328: '请求排班',
  12336: '放空',
  12337: '包车',
  12338: '加油',
  12339: '请求通话',
  12340: '换车',
}
const UNKNOWN = '36865'

/** The state asked for; nothing when nobody can ask for it. */
export const askedState = (key: Id | undefined): string | undefined => STATES[String(key)]
/** The state a vehicle is in. */
export const shownState = (key: Id): string => askedState(key) ?? (String(key) === UNKNOWN ? '未知' : '')

/** `VehicleStateRequestResult` */
const RESULTS = ['审核中', '已处理', '同意', '退回', '拒绝', '退回', '转交', '撤销']
export const resultText = (result: Id | undefined): string => RESULTS[Number(result ?? -1)] ?? ''

/** A request with the driver's name, which the service doesn't know. */
export type NamedRequest = Partial<VehicleStateRequest> & { name?: string }

/** How the phone app hands a request over. */
export interface TaskRecord {
  driver_name: string
  apply_time: string
  approve_time: string
  approve_name: string
  line_name: string
  vehcode: string
  key_type: Id
  do_state: string
}
const TASK_RESULTS: Record<string, number> = { 已收到: 0, 同意: 2, 退回: 3 }
export const requestOfTask = (task: Partial<TaskRecord>): NamedRequest => ({
  name: task.driver_name,
  i_date_receive: task.apply_time,
  d_date_answer: task.approve_time,
  i_answer_user: task.approve_name,
  line_name: task.line_name,
  veh_no_code: task.vehcode,
  i_key_value: task.key_type,
  c_result: TASK_RESULTS[task.do_state ?? ''],
})
