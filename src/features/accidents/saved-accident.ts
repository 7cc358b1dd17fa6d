import { AccidentApi, type AccidentQuery, type AccidentRecord } from '@/clients/erp/accident'
import type { Sent } from '@/clients/erp/types'
import { answeredOrTold } from '@/shell/tell'
import { addDays, formatDate } from '@/utils/date-format'
import { pageOf } from '@/widgets/lists'
import { withWait } from '@/widgets/wait'
import { isSame } from './same-accident'

type Found = { rows: readonly AccidentRecord[] } | { refused: string }
const ask = async (query: AccidentQuery): Promise<Found> =>
  pageOf(await withWait(answeredOrTold(AccidentApi['AccidentManage/List']({ ...query, page_index: 1 }), 10_000)))

/** The accidents that hold the same as what was sent, the newest first, or why nobody knows. */
export async function findSame(sent: Sent<AccidentRecord>): Promise<Found> {
  const day = formatDate(sent.d_accident_date)
  const vehicle = sent.i_vehicle_id && { i_vehicle_id: [sent.i_vehicle_id] }
  const found = await ask({ begin: day, end: `${day} 23:59:59`, ...vehicle, page_size: 9999 })
  if ('refused' in found) return found
  return { rows: found.rows.filter((one) => isSame(sent, one)).sort((a, b) => Number(b.i_id) - Number(a.i_id)) }
}

/** The last one of the week. */
export const findLatest = (today = new Date()): Promise<Found> =>
  ask({ begin: addDays(today, -7), end: `${addDays(today, 0)} 23:59:59`, page_size: 1 })
