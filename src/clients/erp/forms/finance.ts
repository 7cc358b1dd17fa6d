import { erpModule } from '../endpoint'
import type { Amount, Id } from '../types'
import { change, draft, record, records, saveDraft, submit } from './form-endpoints'

export interface ReimbursementForm {
  user_id: Id
  person_name: string
  dept_name: string
  fee: number
  fee_upper: string
  resaon: string
}

export interface EntertainmentForm {
  user_id: Id
  user_name: string
  dept_name: string
  entertain_date: string
  type: Id
  type_name: string
  entertain_address: string
  entertain_count: Amount
  entertain_object: string
  entertain_ids: Id[]
  entertain_names: string
  user_Infos: { user_id: Id; user_name: string; dep_id: Id }[]
  person_count: Amount
  fee: number
  resaon: string
}

export interface ExpenseForm {
  user_name: string
  department: string
  app_dept_id: Id
  details: { out_date: string; content: string; fee: Amount; count: Amount }[]
  fee_lower: number
  fee_upper: string
  count: number
  reason: string
}

export interface AdvanceForm {
  user_name: string
  app_dept_name: string
  details: { fee: number; content: string; remark: string }[]
  total_fee_lower: number
  total_fee_upper: string
  relevances: { work_deal_id: Id; flow_code: string }[]
}

export interface RefuelForm {
  user_name: string
  dept_name: string
  flow_id: Id
  oil_date: string
  bus_id: Id
  /** The car's number plate. */
  code: string
  oil_mile: number
  oil_type: string
  oil_fee: Amount
  station_postion: string
  reason: string
}

export interface CarRepairForm {
  dept_name: string
  app_dept_id: Id
  repair_date: string
  bus_id: Id
  /** The car's number plate. */
  code: string
  repair_items: { repair_name: string; material_fee: Amount; hour_fee: Amount; repair_fee: Amount }[]
  material_total_fee: Amount
  hour_total_fee: Amount
  repair_total_fee: Amount
  remark: string
}

export interface CarUpkeepForm {
  user_name: string
  department: string
  maintain_date: string
  bus_id: Id
  /** The car's number plate. */
  code: string
  maintain_mile: Amount
  maintain_type: Id
  maintain_type_name: string
  details: { item_name: string; material_fee: Amount; hours_fee: Amount; total_fee: Amount }[]
  material_fee: Amount
  hours_fee: Amount
  total_fee_lower: Amount
  total_fee: number
  up_date: string
  up_mile: Amount
  remark: string
}

export const financeForms = erpModule({
  'Reimbursement/GetByUser': draft<ReimbursementForm>(),
  'Reimbursement/GetByPage': records<ReimbursementForm>(),
  'Reimbursement/SetRecord': submit(),
  'Reimbursement/SetDraftRecord': saveDraft(),
  'Reimbursement/UpdateFee': change(),

  'OaFormEntertain/GetByUser': draft<EntertainmentForm>(),
  'OaFormEntertain/GetByPage': records<EntertainmentForm>(),
  'OaFormEntertain/SetRecord': submit(),
  'OaFormEntertain/SetDraftRecord': saveDraft(),
  'OaFormEntertain/UpdateEntertain': change(),

  'OaFormFee/LookDraft': draft<ExpenseForm>(),
  'OaFormFee/LookDetail': record<ExpenseForm>(),
  'OaFormFee/CreateOrUpdate': submit(),
  'OaFormFee/SaveDraft': saveDraft(),

  'OaFormAdvanceFee/LookDraft': draft<AdvanceForm>(),
  'OaFormAdvanceFee/LookDetail': record<AdvanceForm>(),
  'OaFormAdvanceFee/Create': submit(),
  'OaFormAdvanceFee/SaveDraft': saveDraft(),

  'OaFormOilReq/GetByUser': draft<RefuelForm>(),
  'OaFormOilReq/GetByPage': records<RefuelForm>(),
  'OaFormOilReq/SetRecord': submit(),
  'OaFormOilReq/SetDraftRecord': saveDraft(),

  'OaFormRepairReq/GetByUser': draft<CarRepairForm>(),
  'OaFormRepairReq/GetByPage': records<CarRepairForm>(),
  'OaFormRepairReq/SetRecord': submit(),
  'OaFormRepairReq/SetDraftRecord': saveDraft(),

  'OaFormBusMaintain/LookDraft': draft<CarUpkeepForm>(),
  'OaFormBusMaintain/LookDetail': record<CarUpkeepForm>(),
  'OaFormBusMaintain/Create': submit(),
  'OaFormBusMaintain/SaveDraft': saveDraft(),
})
