import { FlowFormApi } from '@/clients/erp/flow-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { workOrderForm, workOrderRows } from './work-order-form'

export const apply = workOrderForm('工作处理单', layouts.second, FlowFormApi['WorkDeal/GetDraftByUser'])

export const detail = defineDetail({
  load: FlowFormApi['WorkDeal/LookDetail'],
  rows: (record) => workOrderRows(record, record.dept_name),
})
