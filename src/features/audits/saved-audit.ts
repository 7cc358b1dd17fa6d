import { type AuditRecord, ViolationApi } from '@/clients/erp/violation'
import { answeredOrTold } from '@/shell/tell'
import { formatDate } from '@/utils/date-format'
import { sameFields } from '@/utils/same-fields'
import { pageOf } from '@/widgets/lists'
import { withWait } from '@/widgets/wait'
import type { payloadOf } from './audit-form'

const KNOWN_BY = [
  ...(['i_vehicle_id', 'i_line_id', 'i_driver_id', 'd_violation_date', 'c_source', 'i_department_id', 'c_violation_item'] as const),
  ...(['i_check_id', 'check_amount', 'check_core', 'c_remark'] as const),
]

/** The records that hold the same as what was sent, or why nobody knows. */
export async function findSame(sent: ReturnType<typeof payloadOf>): Promise<{ rows: AuditRecord[] } | { refused: string }> {
  const day = formatDate(sent.d_violation_date)
  const driver = sent.i_driver_id && { driver_id: [sent.i_driver_id] }
  const query = { violation_date_start: day, violation_date_end: `${day} 23:59:59`, ...driver, page_index: 1, page_size: 9999 }
  const page = pageOf(await withWait(answeredOrTold(ViolationApi['DriverViolation/GetRecord'](query), 10_000)))
  return 'refused' in page ? page : { rows: page.rows.filter((one) => sameFields(KNOWN_BY, sent, one)) }
}
