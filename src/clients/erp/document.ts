import { type ErpContextBody, erpModule, get, post } from './endpoint'
import type { ErpPage } from './request'
import type { CommonUseItem, ErpPageQuery, FlowStep, FunctionGroup, Id, OrgDeptNode } from './types'

export interface DocumentListQuery extends ErpPageQuery {
  main_department_ids?: Id[]
  state?: Id
  keyword?: string
  accept_type?: Id
  type?: Id
  start_time?: string
  end_time?: string
}

export interface DocumentListItem {
  document_id: Id
  detail_id?: Id
  /** 1 sent, 2 received. */
  doc_type: number
  doc_name?: string
  flow_id?: Id
  flow_record_id?: Id
  flow_title?: string
  title: string
  post_name?: string
  register_name?: string
  created_name?: string
  /** 0 draft, 1 to do, 2 done, 3 refused, 4 filed, 5 void. */
  state: Id
  state_name: string
  wait_time?: string
  created_date?: string
  accept_date?: string
  document_date?: string
  posy_time?: string
}

export interface DocumentRecord {
  id: Id
  /** The document's number and its parts. */
  code: string
  font?: string
  year?: Id
  number?: Id
  again?: Id
  title: string
  /** Address of the text. */
  content: string
  files: { name: string; url: string }[] | null
  /** The document's own flow; what flow requests take is `flow_record_id`. */
  flow_id: Id
  flow_record_id: Id
  flow_name: string
  step_id: Id
  step_name?: string
  state: Id
  state_name: string
  created_id: Id
  user_ids: Id[] | null
  user_names: string
  replace_name: string | null
  register_name: string
  department_name: string
  type_name: string
  accept_date: string
  main_department_name: string
  post_name?: string
  posy_time?: string
  post_count?: number
  main_person_names?: string
  copy_department_names?: string
}

export interface DocumentApprovalRequest {
  document_id: Id
  flow_id: Id
  flow_record_id: Id
  remark: string
  /** 0 agree, 1 refuse. */
  result: number
  /** The step that is answered. */
  state: Id
  state_name: string
  document_code: string
  head_id?: 0
  document_seals?: []
  code?: string
  font?: string
  year?: Id
  number?: Id
  again?: Id
}

const page = () => get<DocumentListQuery, ErpPage<DocumentListItem>>()
const answer = () => post<ErpContextBody<DocumentApprovalRequest>, unknown>()

export const DocumentApi = erpModule({
  'WorkPlace/GetCommonUseByUser': get<{ user_id: Id }, CommonUseItem[] | null>(),
  /** Takes the place of the whole stored list. */
  'WorkPlace/AddCommonUse': post<ErpContextBody<CommonUseItem[]>, unknown>(),
  'WorkPlace/GetIconList': get<undefined, FunctionGroup[]>(),
  'OrganizationManager/GetDeptTree': get<undefined, OrgDeptNode[]>(),

  'DocumentMain/GetByPage': page(),
  'DocumentAccept/GetByPage': page(),
  'DocumentFlow/GetByPage': page(),
  'DocumentFlow/GetRead': page(),
  /** `type` 1 sent: `main`; 2 received: `accept`. */
  'DocumentMain/GetById': get<{ id: Id; type: number }, { main?: DocumentRecord | null; accept?: DocumentRecord | null }>(),
  'DocumentMain/UpdateState': answer(),
  'DocumentAccept/UpdateState': answer(),
  'DocumentFlow/GetReviewProcess': get<{ flow_id: Id; flow_record_id: Id; type: Id; doc_id: Id }, FlowStep[]>(),
  /** Address of a stored file as PDF. */
  'DocumentHead/GetPdf': get<{ doc_path: string }, string>(),
})
