import { computed, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { ReimbursementForm } from '@/clients/erp/forms/finance'
import type { FormRecord } from '@/clients/erp/forms/form-endpoints'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { toChineseCapitals } from '@/utils/money-capitals'
import { area, line, shown } from '@/widgets/fields'
import { figure } from '@/widgets/fields/amounts'

export const apply = defineApply({
  order: '报销单',
  // The service works out the department's id itself.
  layout: { ...layouts.first, longLabels: 7, keys: { ...layouts.first.keys, dept_id: '' } },

  create: () => ({
    user_name: '',
    user_id: '' as Id,
    department: null as string | null,
    dept_id: null,
    fee: null as Amount | null,
    resaon: '',
  }),

  setup(form) {
    const { fee, resaon } = toRefs(form)
    const capitals = computed(() => toChineseCapitals(String(form.fee ?? '')))
    return {
      fields: [
        line('报销金额(小写)(元)', fee, '请输入', { type: 'number', onChanged: () => void (fee.value = figure(fee.value)) }),
        shown('报销金额(大写)', () => capitals.value, '自动转换大写金额'),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(
        FlowFormApi['Reimbursement/GetByUser'],
        (draft) => {
          restore(form, draft, 'resaon')
          form.fee = draft.fee || null
          return applicantOf(draft)
        },
        { refuse: () => (String(form.fee ?? '') || form.resaon ? undefined : '请填写信息后再保存') },
      ),
    }
  },
})

/** A typed 0 is an amount, a stored one is none. */
const refuse = ({ fee }: FormRecord<ReimbursementForm>) => (fee ? undefined : '报销金额不能为空')

export const detail = defineDetail({
  load: FlowFormApi['Reimbursement/GetByPage'],
  rows(record) {
    const fee = computed({
      get: () => record.fee as Amount | null,
      set: (typed) => void Object.assign(record, { fee: typed, fee_upper: toChineseCapitals(typed ?? '') }),
    })
    const leave = () => void (fee.value = figure(fee.value))
    return [
      ['申请人', record.person_name],
      ['所在部门', record.dept_name],
      [
        '报销金额（小写）',
        record.fee ? `${record.fee}元` : '',
        { code: 'fee', input: line('报销金额（小写）', fee, '请输入', { type: 'number', onChanged: leave }) },
      ],
      ['报销金额（大写）', record.fee_upper],
      record.resaon && ['申请事由', record.resaon, { quote: true }],
    ]
  },
  refuseDecision: refuse,
  edit: {
    rights: 'first',
    refuse,
    save({ id, user_id, fee, resaon, flow_code, flow_id, created_id, created_date, img_list, state }) {
      const form_data = { id, user_id, fee, resaon, flow_code, flow_id, created_id, created_date, img_list, state }
      return FlowFormApi['Reimbursement/UpdateFee']({ context: { form_data, step_data: null } })
    },
  },
})
