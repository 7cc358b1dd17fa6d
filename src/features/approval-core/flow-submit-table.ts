import type { FlowFormApi } from '@/clients/erp/flow-form'
import type { ErpReply } from '@/clients/erp/request'
import type { FlowFormRecord, FlowSubmitBody } from '@/clients/erp/types'

type Api = typeof FlowFormApi
type Taking<Call> = { [K in keyof Api]: Api[K] extends Call ? K : never }[keyof Api]
type Submit = Taking<(body: FlowSubmitBody) => Promise<ErpReply<FlowFormRecord>>>
type SaveDraft = Taking<(body: FlowSubmitBody) => Promise<ErpReply<unknown>>>

/** What the flow and the lists need to know of a kind of form, without loading it. */
export interface FormKind {
  object_id: number
  submit: Submit
  draft?: SaveDraft
  detail: string
  /** Where the form names its applicant. */
  applicant: 'user_id' | 'person_id' | 'borrow_id'
  /** Where the form takes its pictures and files. */
  pictures: 'img_list' | 'files'
  files: 'file_list' | 'files_list'
  /** Where a file has its name. */
  fileName: 'name' | 'file_name'
}

const kind = (object_id: number, submit: Submit, draft: SaveDraft | undefined, detail: string, own: Partial<FormKind> = {}): FormKind => ({
  object_id,
  submit,
  draft,
  detail,
  applicant: 'user_id',
  pictures: 'img_list',
  files: 'file_list',
  fileName: 'name',
  ...own,
})

/** Every approval form, by its name. The lists of records ask for them in this order. */
export const FlowSubmitTable = {
  请假单: kind(1000, 'RestManage/SetRecord', 'RestManage/SetDraft', '/leave', { applicant: 'person_id' }),
  加班单: kind(1010, 'OaWorkOvertime/CreateOrUpdateReq', 'OaWorkOvertime/SaveDraft', '/workOvertime', {
    pictures: 'files',
  }),
  车辆例检: kind(1050, 'VehicleCheck/Add', undefined, '/routineDetails', { pictures: 'files' }),
  出差单: kind(1060, 'TripRecord/Create', 'TripRecord/SaveDraft', '/onABusinessTrip', { fileName: 'file_name' }),
  工作处理单: kind(1070, 'WorkDeal/Create', 'WorkDeal/SaveDraft', '/workProcessDetail'),
  用印申请单: kind(1080, 'OaSealReq/CreateOrUpdateReq', 'OaSealReq/SaveDraft', '/application-Details'),
  项目业务审批单: kind(1090, 'OaProjectReq/CreateOrUpdateReq', 'OaProjectReq/SaveDraft', '/projectBusinessDetaile'),
  报销单: kind(1100, 'Reimbursement/SetRecord', 'Reimbursement/SetDraftRecord', '/Reimbursement-details'),
  工会议案: kind(1110, 'OaTradeBill/CreateOrUpdateReq', 'OaTradeBill/SaveDraft', '/workUnionProposalDetail'),
  党委会议案: kind(1120, 'OaPartyBill/CreateOrUpdateReq', 'OaPartyBill/SaveDraft', '/partyCommitteeProposalDetail'),
  业务招待单: kind(1130, 'OaFormEntertain/SetRecord', 'OaFormEntertain/SetDraftRecord', '/businessServeDetail'),
  合同审批: kind(1140, 'OaFormContract/SetRecord', 'OaFormContract/SetDraftRecord', '/contractProcessDetail'),
  档案借阅单: kind(1150, 'OaFormBorrow/SetRecord', 'OaFormBorrow/SetDraftRecord', '/archivesBorrowingDetaile'),
  新闻信息单: kind(1160, 'OaFormNews/CreateOrUpdateReq', 'OaFormNews/SaveDraft', '/newsInformationDetail'),
  企业证照借用: kind(1170, 'OaFormCertificate/SetRecord', 'OaFormCertificate/SetDraftRecord', '/enterpriseCertificateLendDetail'),
  人事档案借阅单: kind(1180, 'OaFormArchivesBorrow/SetRecord', 'OaFormArchivesBorrow/SetDraftRecord', '/personnelFilesDetaile'),
  公出: kind(1190, 'OaOfficeTravel/SetRecord', 'OaOfficeTravel/SetDraftRecord', '/officialBusinessDetail', { applicant: 'person_id' }),
  工会工作处理单: kind(1200, 'OaTradeWork/CreateOrUpdateReq', 'OaTradeWork/SaveDraft', '/workUnionProcessingDetail'),
  费用支出: kind(1210, 'OaFormFee/CreateOrUpdate', 'OaFormFee/SaveDraft', '/costSpendingDetail'),
  工会报销单: kind(1360, 'TradeReimbursement/SetRecord', 'TradeReimbursement/SetDraftRecord', '/guildReimbursementFormDetail', {
    files: 'files_list',
  }),
  工会合同审批: kind(1370, 'TradeContract/SetRecord', 'TradeContract/SetDraftRecord', '/workUnionContractProcessDetail', {
    files: 'files_list',
  }),
  工会会议纪要: kind(1380, 'TradeWorkSummary/SetRecord', 'TradeWorkSummary/SetDraftRecord', '/workMeetingMinutesDetail', {
    files: 'files_list',
  }),
  工会领款单: kind(1390, 'TradeDrawMoney/SetRecord', 'TradeDrawMoney/SetDraftRecord', '/workWithdrawMoneyDetail', { files: 'files_list' }),
  公车预约: kind(1340, 'BusManage/CreateBusRequest', 'BusManage/SaveBusRequestDraft', '/carAppointmentDetail', {
    applicant: 'borrow_id',
  }),
  预支款申请: kind(1240, 'OaFormAdvanceFee/Create', 'OaFormAdvanceFee/SaveDraft', '/cashAdvanceDetail'),
  借车申请单: kind(20, 'BusManage/CreateBorrow', 'BusManage/SaveBorrowDraft', '/borrowCarDetail', {
    applicant: 'borrow_id',
  }),
  还车申请单: kind(21, 'BusManage/CreateBack', 'BusManage/SaveBackDraft', '/carReturnDetail', {
    applicant: 'borrow_id',
  }),
  公车保养申请: kind(1260, 'OaFormBusMaintain/Create', 'OaFormBusMaintain/SaveDraft', '/busUpkeepDetail'),
  公车加油申请: kind(1220, 'OaFormOilReq/SetRecord', 'OaFormOilReq/SetDraftRecord', '/busRefuelDetail'),
  公车维修申请: kind(1230, 'OaFormRepairReq/SetRecord', 'OaFormRepairReq/SetDraftRecord', '/busMaintainDetail'),
}

export type OrderType = keyof typeof FlowSubmitTable
