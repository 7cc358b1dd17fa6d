import { AccidentApi, type AccidentQuery, type AccidentRecord } from '@/clients/erp/accident'
import { describle, isOk } from '@/clients/reply'
import { answeredOrTold } from '@/shell/tell'
import { addDays, formatDate, formatDateTime } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'

/** What a save with costs repeats of the record. */
const KEPT = [
  ...['c_accident_address', 'accident_reasons', 'c_describe', 'c_result_remark', 'd_accident_date', 'd_result_date'],
  ...['i_accident_address_type', 'i_accident_category', 'i_accident_duty', 'i_accident_nature', 'i_accident_type', 'i_accident_weather'],
  ...['i_disposer_person', 'i_driver_id', 'i_id', 'i_line_id', 'i_result_mile', 'i_result_person', 'i_vehicle_id', 'n_result_cost'],
  'n_result_mile',
] as (keyof AccidentRecord)[]
export const keptFields = (record: AccidentRecord): Partial<AccidentRecord> =>
  Object.assign({}, ...KEPT.map((key) => ({ [key]: record[key] })))

/** The service may give back an empty field as nothing or 0, and a day with a time behind it. */
const plain = (value: unknown) => {
  const text = String(value ?? '')
  return text === '0' ? '' : formatDateTime(text).replace(/ 00:00:00$/, '') || text
}
/** Whether a stored record is the one that was sent. */
export const isSame = (sent: Partial<AccidentRecord>, record: AccidentRecord): boolean =>
  KEPT.every((key) => !(key in sent) || plain(sent[key]) === plain(record[key]))

async function ask(query: AccidentQuery) {
  const reply = await answeredOrTold(AccidentApi['AccidentManage/List'](query))
  return { rows: isOk(reply) ? listOf(reply.context?.list) : [], words: describle(reply) }
}

/** The record that was saved last, or what to say when it isn't there. `sent` names its fields, but not its id. */
export async function findSaved(sent?: Partial<AccidentRecord>): Promise<AccidentRecord | string> {
  const today = new Date()
  const week = { begin: addDays(today, -7), end: `${addDays(today, 0)} 23:59:59` }
  const { rows, words } = await ask({ ...week, page_index: 1, page_size: 1 })
  const [latest] = rows
  if (latest && (!sent || isSame(sent, latest))) return latest
  if (!sent) return words
  // Somebody else has saved one meanwhile, or the accident lies further back.
  const day = formatDate(sent.d_accident_date)
  const vehicle = sent.i_vehicle_id && { i_vehicle_id: [sent.i_vehicle_id] }
  const others = await ask({ begin: day, end: `${day} 23:59:59`, ...vehicle, page_index: 1, page_size: 9999 })
  const same = others.rows.filter((one) => isSame(sent, one)).sort((a, b) => Number(b.i_id) - Number(a.i_id))
  return same[0] ?? (others.words || '暂无数据')
}
