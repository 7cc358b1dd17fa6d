import { erpModule, get } from '../endpoint'
import type { Amount, Id } from '../types'
import { change, draft, links, record, records, saveDraft, submit, submitOrChange } from './form-endpoints'

export interface WorkOrderForm {
  user_name: string
  dept_name: string
  apply_date: string
  apply_reason: string
  apply_content: string
  /** Ids and names of the departments that get a copy, each joined by ",". */
  copy_dept: string
  copy_dept_names: string
  img_list: { url: string }[] | null
}

export interface SealForm {
  user_name: string
  department: string
  event_importance: Id
  event_importance_name: string
  use_date: string
  use_count: number
  /** Positions in the dictionary, counted from 1 and joined by ",". */
  type: string
  type_name: string
  req_reason: string
}

export interface PersonnelFileForm {
  user_name: string
  dept_name: string
  borrow_type: Id
  type_name: string
  borrow_date: string
  borrow_count: Amount
  obj_ids: Id[]
  obj_names: string
  user_Infos: { user_id: Id; user_name: string; dep_id: Id }[]
  archives_content: string
  resaon: string
}

export interface ArchiveLoanForm {
  dept_name: string
  borrow_date: string
  back_date: string
  borrow_day: number
  /** 1 taken out of the house, 2 not. */
  borrow_type: number
  resaon: string
}

export interface ContractForm {
  user_name: string
  dept_name: string
  contract_type: number
  type_name: string
  contract_code: string
  contract_title: string
  contract_fee: number
  fee_upper: string
  resaon: string
}

export interface ProjectForm {
  user_name: string
  department: string
  project_name: string
  fee: number
  duty_id: Id
  duty_name: string
  start_time: string
  describe: string
  reason: string
  plan: string
}

export interface CertificateLoanForm {
  user_name: string
  dept_name: string
  /** 1 ordinary, 2 important. */
  leave: number
  leave_name: string
  /** 1 copied, 2 taken along. */
  borrow_type: number
  type_name: string
  borrow_date: string
  borrow_count: number
  content: string
  resaon: string
}

export interface NewsForm {
  user_name: string
  flow_id: Id
  department: string
  new_title: string
  type: number
  type_name: string
  plan_date: string
  resaon: string
}

export const administrativeForms = erpModule({
  'WorkDeal/GetDraftByUser': draft<WorkOrderForm>(),
  'WorkDeal/LookDetail': record<WorkOrderForm>(),
  'WorkDeal/Create': submit(),
  'WorkDeal/SaveDraft': saveDraft(),
  'WorkDeal/GetMyDealByPage': links(),
  'WorkDeal/GetMyCreateByPage': links(),
  'WorkDeal/GetMyCopyByPage': links(),

  'OaSealReq/LookDraft': draft<SealForm>(),
  'OaSealReq/LookDetail': record<SealForm>(),
  'OaSealReq/CreateOrUpdateReq': submit(),
  'OaSealReq/SaveDraft': saveDraft(),

  'OaFormArchivesBorrow/GetByUser': draft<PersonnelFileForm>(),
  'OaFormArchivesBorrow/GetByPage': records<PersonnelFileForm>(),
  'OaFormArchivesBorrow/SetRecord': submit(),
  'OaFormArchivesBorrow/SetDraftRecord': saveDraft(),

  'OaFormBorrow/GetByUser': draft<ArchiveLoanForm>(),
  'OaFormBorrow/GetByPage': records<ArchiveLoanForm>(),
  'OaFormBorrow/SetRecord': submit(),
  'OaFormBorrow/SetDraftRecord': saveDraft(),

  'OaFormContract/GetContractCode': get<undefined, string>(),
  'OaFormContract/GetByUser': draft<ContractForm>(),
  'OaFormContract/GetByPage': records<ContractForm>(),
  'OaFormContract/SetRecord': submit(),
  'OaFormContract/SetDraftRecord': saveDraft(),
  'OaFormContract/UpdateContract': change(),

  'OaProjectReq/LookDraft': draft<ProjectForm>(),
  'OaProjectReq/LookDetail': record<ProjectForm>(),
  'OaProjectReq/CreateOrUpdateReq': submitOrChange(),
  'OaProjectReq/SaveDraft': saveDraft(),

  'OaFormCertificate/GetByUser': draft<CertificateLoanForm>(),
  'OaFormCertificate/GetByPage': records<CertificateLoanForm>(),
  'OaFormCertificate/SetRecord': submit(),
  'OaFormCertificate/SetDraftRecord': saveDraft(),

  'OaFormNews/LookDraft': draft<NewsForm>(),
  'OaFormNews/LookDetail': record<NewsForm>(),
  'OaFormNews/CreateOrUpdateReq': submit(),
  'OaFormNews/SaveDraft': saveDraft(),
})
