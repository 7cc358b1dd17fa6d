import { erpModule, get } from '../endpoint'
import type { Amount, Id } from '../types'
import { change, draft, links, record, records, saveDraft, submit, submitOrChange } from './form-endpoints'

export interface UnionWorkOrderForm {
  user_name: string
  department: string
  apply_date: string
  apply_reason: string
  apply_content: string
  /** Ids and names of the departments that get a copy, each joined by ",". */
  copy_dept: string
  copy_dept_names: string
}

export interface UnionProposalForm {
  user_name: string
  department: string
  bill_name: string
  bill_date: string
  resaon: string
}

export interface PartyProposalForm {
  user_name: string
  department: string
  party_name: string
  party_date: string
  party_resaon: string
}

export interface MeetingMinutesForm {
  user_name: string
  dept_name: string
  /** The department that called the meeting. */
  sponsor: Id
  sponsor_name: string
  proposal_date: string
  work_title: string
  resaon: string
}

export interface UnionContractForm {
  user_name: string
  dept_name: string
  contract_code: string
  contract_title: string
  contract_fee: number
  draft_date: string
  handle_user: Id
  handle_name: string
  resaon: string
}

export interface UnionPaymentForm {
  user_name: string
  dept_name: string
  trade_post_name: string
  draw_date: string
  draw_fee: number
  fee_upper: string
  relevances: { work_deal_id: Id; flow_code: string }[]
  resaon: string
}

export interface UnionReimbursementForm {
  user_name: string
  dept_name: string
  trade_post_name: string
  details: { pay_date: string; remark: string; fee: Amount; count: Amount }[]
  total_fee: number
  fee_upper: string
  doc_count: Amount
  resaon: string
}

export const unionForms = erpModule({
  'OaTradeWork/LookDraft': draft<UnionWorkOrderForm>(),
  'OaTradeWork/LookDetail': record<UnionWorkOrderForm>(),
  'OaTradeWork/CreateOrUpdateReq': submit(),
  'OaTradeWork/SaveDraft': saveDraft(),
  'OaTradeWork/GetMyDealByPage': links(),
  'OaTradeWork/GetMyCreateByPage': links(),
  'OaTradeWork/GetMyCopyByPage': links(),

  'OaTradeBill/LookDraft': draft<UnionProposalForm>(),
  'OaTradeBill/LookDetail': record<UnionProposalForm>(),
  'OaTradeBill/CreateOrUpdateReq': submitOrChange(),
  'OaTradeBill/SaveDraft': saveDraft(),

  'OaPartyBill/LookDraft': draft<PartyProposalForm>(),
  'OaPartyBill/LookDetail': record<PartyProposalForm>(),
  'OaPartyBill/CreateOrUpdateReq': submitOrChange(),
  'OaPartyBill/SaveDraft': saveDraft(),

  'TradeWorkSummary/GetByUser': draft<MeetingMinutesForm>(),
  'TradeWorkSummary/GetByPage': records<MeetingMinutesForm>(),
  'TradeWorkSummary/SetRecord': submit(),
  'TradeWorkSummary/SetDraftRecord': saveDraft(),
  'TradeWorkSummary/EditRecord': change(),

  'TradeContract/GetByUser': draft<UnionContractForm>(),
  'TradeContract/GetByPage': records<UnionContractForm>(),
  'TradeContract/SetRecord': submit(),
  'TradeContract/SetDraftRecord': saveDraft(),
  'TradeContract/UpdateContract': change(),

  'TradeDrawMoney/GetByUser': draft<UnionPaymentForm>(),
  'TradeDrawMoney/GetByPage': records<UnionPaymentForm>(),
  'TradeDrawMoney/SetRecord': submit(),
  'TradeDrawMoney/SetDraftRecord': saveDraft(),

  'TradeReimbursement/GetByUser': draft<UnionReimbursementForm>(),
  'TradeReimbursement/GetByPage': records<UnionReimbursementForm>(),
  'TradeReimbursement/SetRecord': submit(),
  'TradeReimbursement/SetDraftRecord': saveDraft(),

  /** The person's post in the union. */
  'ErpTradeMainManage/GetCode': get<{ user_id: Id }, string | null>(),
})
