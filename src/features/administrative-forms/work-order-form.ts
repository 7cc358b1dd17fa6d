import { toRefs } from 'vue'
import type { WorkOrderForm } from '@/clients/erp/forms/administrative'
import type { ErpReply } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { type ApplyLayout, applicantOf, type Draft, defineApply, draftFrom } from '@/features/approval-core/apply/apply-form'
import type { DetailRow } from '@/features/approval-core/detail/detail-form'
import type { OrderType } from '@/features/approval-core/flow-submit-table'
import { formatDate } from '@/utils/date-format'
import { area, day, line } from '@/widgets/fields'
import { copyDepartments } from '@/widgets/fields/departments'

type WorkOrder = Pick<WorkOrderForm, 'apply_date' | 'apply_reason' | 'apply_content' | 'copy_dept' | 'copy_dept_names'>
type WorkOrderDraft = Draft & Partial<WorkOrder> & { user_id?: Id; user_name?: string; app_dept_name?: string }
type ReadDraft = (query: { user_id: Id }) => Promise<ErpReply<WorkOrderDraft | null>>

/** The work orders of the office and of the union: one form, two services. */
export const workOrderForm = (order: OrderType, layout: ApplyLayout, readDraft: ReadDraft) =>
  defineApply({
    order,
    layout,

    create: () => ({
      id: '',
      user_id: '' as Id,
      user_name: '',
      department: '',
      apply_date: formatDate(new Date()),
      apply_reason: '',
      apply_content: '',
      copy_dept: '',
      copy_dept_names: '',
      img_list: [],
      file_list: [],
    }),

    setup(form) {
      const { apply_date, apply_reason, apply_content, copy_dept, copy_dept_names } = toRefs(form)
      return {
        fields: [
          day('申请时间', apply_date),
          line('事由', apply_reason, '请输入申请事由'),
          copyDepartments(copy_dept, copy_dept_names),
          area('申请内容', apply_content, '请输入申请内容'),
        ],
        draft: draftFrom(readDraft, (draft) => {
          const { apply_date, apply_reason = '', apply_content = '', copy_dept, copy_dept_names } = draft
          Object.assign(form, { apply_reason, apply_content }, apply_date && { apply_date: apply_date.slice(0, 10) })
          if (copy_dept) Object.assign(form, { copy_dept, copy_dept_names: copy_dept_names ?? '' })
          return applicantOf(draft)
        }),
      }
    },
  })

export const workOrderRows = (record: WorkOrder & { user_name: string }, department: string): (DetailRow | '')[] => [
  ['申请人', record.user_name],
  ['发起人部门', department],
  ['申请时间', record.apply_date],
  ['事由', record.apply_reason, { quote: true }],
  record.copy_dept_names && ['抄送部门', record.copy_dept_names],
  ['申请内容', record.apply_content],
]
