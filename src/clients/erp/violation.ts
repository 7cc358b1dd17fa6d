import { type ErpContextBody, erpModule, get, post } from './endpoint'
import type { ErpPage } from './request'
import type { Amount, ErpPageQuery, Id, PersonProfile, Sent } from './types'

/** Codes are entries' `c_code`; their labels come along for display. */
export interface AuditRecord {
  i_id: Id
  i_vehicle_id: Id
  v_num: string
  lp_num: string
  group_name: string
  i_line_id: Id
  line_name: string
  i_driver_id: Id
  driver_name: string
  d_violation_date: string
  c_source: Id
  source_name: string
  i_department_id: Id
  department: string
  c_violation_item: Id
  violation_item_name: string
  /** What the fine is based on. */
  i_check_id: Id
  check_item: string
  check_amount: Amount
  check_core: Amount
  c_remark: string | null
  check_state: number
}

/** Only the children are chosen. */
export interface PenaltyBasisNode {
  i_id: Id
  c_name: string
  c_fee?: Amount
  n_score?: Amount
  children?: PenaltyBasisNode[] | null
}

export interface AuditQuery extends Partial<ErpPageQuery> {
  violation_date_start?: string
  violation_date_end?: string
  driver_id?: Id[]
}

export const ViolationApi = erpModule({
  'DriverViolation/GetRecord': post<AuditQuery, ErpPage<AuditRecord>>(),
  /** Changes the record when `i_id` is given. Where no basis is chosen an empty list may stand for it. */
  'DriverViolation/SetRecord': post<ErpContextBody<Sent<Omit<AuditRecord, 'i_check_id'>> & { i_check_id?: unknown }>, unknown>(),
  'DriverViolation/DeleteRecord': post<ErpContextBody<Id[]>, unknown>(),
  'RewardPunish/GetItemsTree': get<undefined, PenaltyBasisNode[]>(),

  /** The signed-in person. */
  'SysPerson/GetByApp': get<{ is_driver: 1 } | undefined, PersonProfile>(),
  'WorkPlace/GetTopInfoSummary': get<ErpPageQuery | undefined, { unread_cout: Amount; todo_cout: Amount }>(),
})
