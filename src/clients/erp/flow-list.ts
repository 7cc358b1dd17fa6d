import { erpModule, get, post } from './endpoint'
import { flowBoxes } from './forms/flow'
import type { ErpPage } from './request'
import type { FlowListQuery, FlowRecordSummary } from './types'

export interface ApprovalFormGroup {
  c_type_name: string
  form_count: number
  form_classify_list: ApprovalFormEntry[] | null
}

interface ApprovalFormEntry {
  c_form_name: string
  logo_url: string
  logo_color: string
  /** The route of the form's apply screen. */
  jump_url: string | null
  section_name: string
}

export const FlowListApi = {
  ...flowBoxes,
  ...erpModule({
    'FlowRecord/GetCopy': post<FlowListQuery, ErpPage<FlowRecordSummary>>(),
    /** Id to name. */
    'FlowManage/GetFormType': get<undefined, Record<string, string>>(),
    'FlowManage/GetFlowType': get<undefined, Record<string, string>>(),
    'FormManagerNew/GetGroupList': get<{ use: 1 }, ApprovalFormGroup[]>(),
  }),
}
