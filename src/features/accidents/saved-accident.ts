import { AccidentApi, type AccidentQuery, type AccidentRecord } from '@/clients/erp/accident'
import { describle, isOk } from '@/clients/reply'
import { answeredOrTold } from '@/shell/tell'
import { addDays, formatDate } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { isSame } from './same-accident'

async function ask(query: AccidentQuery) {
  const reply = await answeredOrTold(AccidentApi['AccidentManage/List'](query))
  return { rows: isOk(reply) ? listOf(reply.context?.list) : [], words: isOk(reply) ? '暂无数据' : describle(reply) }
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
  return same[0] ?? others.words
}
