import { type AuditRecord, ViolationApi } from '@/clients/erp/violation'
import { answeredOrTold } from '@/shell/tell'
import { formatDate } from '@/utils/date-format'
import { sameFields } from '@/utils/same-fields'
import { pageOf } from '@/widgets/lists'
import type { payloadOf } from './audit-form'

const KNOWN_BY = ['i_vehicle_id', 'i_driver_id', 'd_violation_date', 'c_source', 'c_violation_item', 'i_check_id', 'c_remark'] as const

/** The record that was sent; nothing when it isn't there, or why nobody knows. */
export async function findSaved(sent: ReturnType<typeof payloadOf>): Promise<AuditRecord | { refused: string } | undefined> {
  const day = formatDate(sent.d_violation_date)
  const query = { violation_date_start: day, violation_date_end: `${day} 23:59:59`, page_index: 1, page_size: 9999 }
  const page = pageOf(await answeredOrTold(ViolationApi['DriverViolation/GetRecord'](query)))
  return 'refused' in page ? page : page.rows.find((one) => sameFields(KNOWN_BY, sent, one))
}
