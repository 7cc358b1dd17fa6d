import { AccidentApi, type AccidentQuery, type AccidentRecord } from '@/clients/erp/accident'
import type { Sent } from '@/clients/erp/types'
import { answeredOrTold } from '@/shell/tell'
import { addDays, formatDate } from '@/utils/date-format'
import { pageOf } from '@/widgets/lists'
import { isSame } from './same-accident'

const ask = async (query: AccidentQuery) => pageOf(await answeredOrTold(AccidentApi['AccidentManage/List'](query)))

/** The record that was saved last; nothing when it isn't there, or why nobody knows. `sent` names its fields, but not its id. */
export async function findSaved(sent?: Sent<AccidentRecord>): Promise<AccidentRecord | { refused: string } | undefined> {
  const today = new Date()
  const week = { begin: addDays(today, -7), end: `${addDays(today, 0)} 23:59:59` }
  const latest = await ask({ ...week, page_index: 1, page_size: 1 })
  if ('refused' in latest) return latest
  const [last] = latest.rows
  if (!sent || (last && isSame(sent, last))) return last
  // Somebody else has saved one meanwhile, or the accident lies further back.
  const day = formatDate(sent.d_accident_date)
  const vehicle = sent.i_vehicle_id && { i_vehicle_id: [sent.i_vehicle_id] }
  const others = await ask({ begin: day, end: `${day} 23:59:59`, ...vehicle, page_index: 1, page_size: 9999 })
  if ('refused' in others) return others
  return others.rows.filter((one) => isSame(sent, one)).sort((a, b) => Number(b.i_id) - Number(a.i_id))[0]
}
