import type { AccidentRecord } from '@/clients/erp/accident'
import type { Sent } from '@/clients/erp/types'
import { formatDateTime } from '@/utils/date-format'

/** What a save with costs repeats of the record. */
const KEPT = [
  ...['c_accident_address', 'accident_reasons', 'c_describe', 'c_result_remark', 'd_accident_date', 'd_result_date'],
  ...['i_accident_address_type', 'i_accident_category', 'i_accident_duty', 'i_accident_nature', 'i_accident_type', 'i_accident_weather'],
  ...['i_disposer_person', 'i_driver_id', 'i_id', 'i_line_id', 'i_result_mile', 'i_result_person', 'i_vehicle_id', 'n_result_cost'],
  'n_result_mile',
] as (keyof AccidentRecord)[]
export const keptFields = (record: AccidentRecord): Partial<AccidentRecord> =>
  Object.assign({}, ...KEPT.map((key) => ({ [key]: record[key] })))

/** The service may give back an empty field as nothing or 0, an amount with its cents, and a day with a time behind it. */
const plain = (value: unknown) => {
  const text = String(value ?? '')
  const number = Number(text)
  return Number.isNaN(number) ? formatDateTime(text).replace(/ 00:00:00$/, '') || text : number || ''
}
/** Whether a stored accident is the one that was sent; what wasn't sent may hold anything. */
export const isSame = (sent: Sent<AccidentRecord>, stored: AccidentRecord): boolean =>
  KEPT.every((key) => !(key in sent) || plain(sent[key]) === plain(stored[key]))
