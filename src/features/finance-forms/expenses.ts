import { toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { listOf } from '@/utils/list-of'
import { toChineseCapitals } from '@/utils/money-capitals'
import { area } from '@/widgets/fields'
import { expenseLines, expenseRows } from './expense-lines'

const newLine = () => ({
  out_date: null as string | null,
  content: null as string | null,
  fee: null as Amount | null,
  count: null as Amount | null,
})

export const apply = defineApply({
  order: '费用支出',
  layout: { ...layouts.first, longLabels: true, bareFlow: true, savedDraftOf: 'applicant', draftRefusalMs: 2500 },

  create: () => ({
    user_id: 0 as Id,
    user_name: '',
    department: null as string | null,
    dept_id: 0 as Id,
    fee_lower: '' as Amount,
    fee_upper: '',
    count: '' as Amount,
    reason: '',
    details: [newLine()],
  }),

  setup(form, { reloadFlow }) {
    const { details, fee_lower, fee_upper, count, reason } = toRefs(form)
    const { fields, refuseDraft } = expenseLines({
      lines: details,
      newLine,
      partsOf(one) {
        const { out_date: date, ...others } = toRefs(one)
        return { date, ...others }
      },
      total: fee_lower,
      capitals: fee_upper,
      count,
      spell: toChineseCapitals,
      reloadFlow,
    })

    return {
      fields: [...fields, area('申请事由', reason, '请输入申请事由')],
      draft: draftFrom(
        FlowFormApi['OaFormFee/LookDraft'],
        (draft) => {
          restore(form, draft, 'fee_lower', 'fee_upper', 'count', 'reason')
          if (draft.details?.length) form.details = draft.details.map((one) => ({ ...newLine(), ...one }))
          return { ...applicantOf(draft), dept_id: draft.app_dept_id ?? 0 }
        },
        { refuse: refuseDraft },
      ),
      applicantChosen: (department) => void (department && (form.dept_id = department.id)),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaFormFee/LookDetail'],
  refusalAfter: 1000,
  rows: (record) => [
    ['申请人', record.user_name],
    ['所在部门', record.department],
    ...expenseRows(
      '费用明细',
      listOf(record.details).map(({ out_date: date, ...others }) => ({ date, ...others })),
      { fee: record.fee_lower, capitals: record.fee_upper, count: record.count },
    ),
    record.reason && ['申请事由', record.reason, { quote: true }],
  ],
})
