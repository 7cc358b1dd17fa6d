import { type ErpContextBody, erpModule, get, post } from '../endpoint'
import type { ErpPage } from '../request'
import type { DeptTreeNode, FlowListQuery, FlowRecordSummary, FlowStep, Id, MenuNode } from '../types'

export interface FlowCheckRequest {
  flow_id: Id
  step_id: Id | null
  /** 1 agree, 2 refuse, 3 return, 4 transfer, 7 add signers. */
  state: number
  remark: string
  /** The step to return to or the person to transfer to. */
  object_id?: Id
  add_user_ids?: Id[]
  /** 1 the new signers decide before, 2 after the user. */
  add_type?: number | []
}

export interface FlowRushRequest {
  flow_id: Id
  send_users: Id[]
  content: string
  is_sms: number
}

export interface FlowCommentRequest {
  flow_id: Id
  user_ids: Id[]
  content: string
  is_sms: number
  file_urls: string[]
  img_urls: string[]
}

export interface CopyReadSummary {
  read_count: number
  read_users: { c_name: string }[]
  un_read_count: number
  un_read_users: { c_name: string }[]
}

const page = () => post<FlowListQuery, ErpPage<FlowRecordSummary>>()

/** The boxes of approvals, for the forms as well as for the approval centre. */
export const flowBoxes = erpModule({
  'FlowRecord/GetWait': page(),
  'FlowRecord/GetFinish': page(),
  'FlowRecord/GetSubmit': page(),
  /** Takes a flow or a message id. */
  'FlowRecord/ReadCopy': post<ErpContextBody<Id>, unknown>(),
  'SysMenu/GetMenuRecords': get<{ enable: 1 }, MenuNode[]>(),
})

export const staffTree = erpModule({
  /** Without data the departments alone. */
  'DataBase/GetDeptEmpTree': get<{ is_contain_emp: boolean; show_all: boolean } | undefined, DeptTreeNode[]>(),
})

export const flowEngine = erpModule({
  /** 1: the user may hand in this form for others. */
  'FlowManage/GetBehalfById': get<{ form_id: Id }, Id>(),
  /** The way that a form with these data would go. */
  'FlowManage/GetByFormData': post<{ user_id?: Id; object_id: Id; form_data: object | null }, FlowStep[]>(),
  'FlowRecord/GetList': post<{ flow_ids: Id[] }, ErpPage<FlowRecordSummary>>(),
  'FlowRecord/GetCopySumByFlow': get<{ flow_id: Id }, CopyReadSummary>(),
  'FlowRecord/GetFlowStep': get<{ flow_id: Id }, FlowStep[]>(),
  'FlowRecord/GetBackStep': get<{ flow_id: Id; step_id: Id }, { id: Id; title: string }[]>(),
  'FlowRecord/Check': post<ErpContextBody<FlowCheckRequest>, unknown>(),
  'FlowRecord/Cancel': post<ErpContextBody<Id>, unknown>(),
  'FlowRecord/Rush': post<FlowRushRequest, unknown>(),
  'FlowComment/Add': post<ErpContextBody<FlowCommentRequest>, unknown>(),
  /** `time` is the time of day. */
  'FlowComment/Delete': post<{ id: Id; time: string }, unknown>(),
  /** What an approver may do with the form's fields: 1 read, 2 edit, 3 not see. */
  'FlowFieid/GetFlowFieid': get<{ flow_step_id: Id }, { fieid_code: string; type: number }[]>(),
})
