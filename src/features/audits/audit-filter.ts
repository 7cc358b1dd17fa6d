import type { DictionaryItem, Id } from '@/clients/erp/types'
import type { AuditQuery, AuditRecord } from '@/clients/erp/violation'
import { sameId } from '@/clients/reply'

/** What the device looks for in each page: the service knows only driver and period. */
export interface AuditFilter {
  /** The entry "全部" has no code. */
  source?: Partial<DictionaryItem> | undefined
  basis?: Id | undefined
  vehicle?: Id | undefined
}

/** Whether a record stays: whatever isn't chosen lets everything pass. */
export const matches =
  ({ source, basis, vehicle }: AuditFilter) =>
  (audit: AuditRecord): boolean =>
    // Unlike an id, a code may be 0.
    (!String(source?.c_code ?? '') || String(audit.c_source) === String(source?.c_code)) &&
    (!basis || sameId(audit.i_check_id, basis)) &&
    (!vehicle || sameId(audit.i_vehicle_id, vehicle))

export interface AuditQuestion {
  driver: Id | undefined
  period: readonly [start: string, end: string]
  /** Whether the user has confirmed a period on this visit. */
  periodChosen: boolean
  /** The manager's list shows all records of a driver until a period is confirmed. */
  driverAlone: boolean
}
export const queryOf = ({ driver, period: [start, end], periodChosen, driverAlone }: AuditQuestion): AuditQuery => ({
  ...(!(driver && driverAlone && !periodChosen) && { violation_date_start: start, violation_date_end: `${end} 23:59:59` }),
  ...(driver && { driver_id: [driver] }),
})
