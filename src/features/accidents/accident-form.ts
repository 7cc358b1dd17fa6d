import type { AccidentRecord } from '@/clients/erp/accident'
import type { Id } from '@/clients/erp/types'
import { byEdition } from '@/clients/runtime-config'
import { formatDate, formatDateTime } from '@/utils/date-format'

/** An accident as it is typed: what is sent, and the names that go with its ids. */
export function newAccident(now = new Date()) {
  const [d_accident_date, d_result_date] = byEdition({
    enterprise: [formatDateTime(now), formatDate(now)],
    manager: [`${formatDate(now)} 00:00:00`, ''],
    dispatch: ['', ''],
  }) as [string, string]
  return {
    vehicle_number: '' as string | null,
    lincense_plate_number: '' as string | null,
    i_vehicle_id: '' as Id | null,
    department_name: '' as string | null,
    i_line_id: '' as Id | null,
    line: '' as string | null,
    i_driver_id: '' as Id | null,
    driver_name: '' as string | null,
    d_accident_date,
    i_accident_nature: '' as Id | null,
    i_accident_duty: '' as Id | null,
    i_accident_type: '' as Id | null,
    accident_reasons: [] as Id[],
    i_accident_category: '' as Id | null,
    c_accident_address: '',
    i_accident_address_type: '' as Id | null,
    c_describe: '',
    i_result_person: '' as Id | null,
    agent: '' as string | null,
    d_result_date: d_result_date as string | null,
    c_result_remark: '' as string | null,
    // No screen shows these.
    i_accident_weather: null as Id | null,
    n_latitude: 0,
    n_longitud: 0,
  }
}
export type AccidentForm = ReturnType<typeof newAccident>

/** What the screens hold as text or list, whatever the record has. */
const NEVER_NULL = { d_accident_date: '', accident_reasons: [], c_accident_address: '', c_describe: '', n_latitude: 0, n_longitud: 0 }
export function accidentOf(record: Partial<AccidentRecord>): AccidentForm {
  const stored = (key: string) => record[key as keyof AccidentRecord] ?? NEVER_NULL[key as keyof typeof NEVER_NULL] ?? null
  return Object.assign({}, ...Object.keys(newAccident()).map((key) => ({ [key]: stored(key) })))
}

/** Of an accident, what every save sends. */
export function payloadOf(form: AccidentForm) {
  const { vehicle_number, lincense_plate_number, department_name, line, driver_name, agent, ...sent } = form
  return sent
}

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
export const missing = (form: AccidentForm): string => NEEDED.find(([key]) => !form[key])?.[1] ?? ''
