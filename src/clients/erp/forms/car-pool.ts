import { erpModule, get } from '../endpoint'
import type { Amount, Id } from '../types'
import { type FormDraft, record, saveDraft, submit } from './form-endpoints'

/** Whoever was chosen as the applicant, once more for the flow. */
interface OnBehalf {
  borrow_id?: Id
  borrow_name?: string
}

export interface BorrowForm {
  borrow_id: Id
  borrow_name: string
  department: string
  borrow_time: string
  expect_back_time: string
  from_address: string
  to_address: string
  bus_id: Id
  name: string
  /** The car's number plate. */
  code: string
  borrow_mile: Amount
  borrow_position: string
  purpose: string
  borrow_flow_id: Id
  borrow_flow_code: string
}

export interface ReturnForm extends OnBehalf {
  back_id: Id
  back_name: string
  department: string
  back_time: string
  back_mile: Amount
  back_position: string
  bus_id: Id
  name: string
  /** The car's number plate. */
  code: string
  back_remark: string
  back_flow_id: Id
  back_flow_code: string
}

export interface ReservationForm extends OnBehalf {
  user_id: Id
  user_name: string
  req_time: string
  back_time: string
  from_address: string
  to_address: string
  bus_id: Id
  purpose: string
}

/** The user's draft for one car. */
const carDraft = <F>() => get<{ user_id: Id; bus_id: Id }, FormDraft<F> | null>()

export const carPoolForms = erpModule({
  'BusManage/LookBorrowDraft': carDraft<BorrowForm>(),
  'BusManage/LookBorrowDetail': record<BorrowForm>(),
  'BusManage/CreateBorrow': submit(),
  'BusManage/SaveBorrowDraft': saveDraft(),

  'BusManage/LookBackDraft': carDraft<ReturnForm>(),
  'BusManage/LookBackDetail': record<ReturnForm>(),
  'BusManage/CreateBack': submit(),
  'BusManage/SaveBackDraft': saveDraft(),

  'BusManage/GetBusRequestDraftByUser': carDraft<ReservationForm>(),
  'BusManage/CreateBusRequest': submit(),
  'BusManage/SaveBusRequestDraft': saveDraft(),
})
