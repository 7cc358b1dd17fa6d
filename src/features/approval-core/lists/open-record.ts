import type { FlowRecordSummary } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { hasScreen, openScreen } from '@/shell/navigation'
import { FlowSubmitTable } from '../flow-submit-table'

/** Documents go through flows too, but have a screen of their own: code, and what it calls them. */
const DOCUMENTS: Record<string, 1 | 2> = { 30: 1, 40: 2 }
/** Forms whose screen is told when the record waits for the user. */
const TELLS_WAITING = [1000, 1010, 1050, 1060]

/** Opens a record on the screen of its kind; `false` when this page has none. */
export function openRecord(record: FlowRecordSummary, waits = false): boolean {
  const { object_id, detail_id } = record
  const doc_type = DOCUMENTS[object_id]
  const kind = Object.values(FlowSubmitTable).find((one) => sameId(one.object_id, object_id))
  const path = doc_type ? '/Document_Detaile' : kind?.detail
  if (!path || !hasScreen(path)) return false
  const is_sp = waits && TELLS_WAITING.includes(Number(object_id))
  void openScreen(path, doc_type ? { detail_id, doc_type } : { detaile: record, ...(is_sp && { is_sp }) })
  return true
}
