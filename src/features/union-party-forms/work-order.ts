import { FlowFormApi } from '@/clients/erp/flow-form'
import { workOrderForm, workOrderRows } from '@/features/administrative-forms/work-order-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'

export const apply = workOrderForm('工会工作处理单', layouts.union, FlowFormApi['OaTradeWork/LookDraft'])

export const detail = defineDetail({
  load: FlowFormApi['OaTradeWork/LookDetail'],
  ownStateOnly: true,
  rows: (record) => workOrderRows(record, record.department),
})
