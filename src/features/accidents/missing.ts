import type { AccidentForm } from './record-rows'

const NEEDED = [
  ['i_vehicle_id', '车牌号、自编号未选择'],
  ['i_line_id', '线路未选择'],
  ['i_driver_id', '驾驶员未选择'],
  ['i_accident_nature', '事故性质未选择'],
  ['i_accident_duty', '事故责任未选择'],
  ['i_accident_type', '事故类型未选择'],
  ['i_accident_category', '事故类别未选择'],
  ['c_accident_address', '事故地点未填写'],
  ['i_accident_address_type', '事故地点类别未选择'],
] as const

/** The first thing that an accident with costs lacks, in words; '' when it is complete. */
export const missing = (form: AccidentForm): string => NEEDED.find(([key]) => form[key] == null || form[key] === '')?.[1] ?? ''
