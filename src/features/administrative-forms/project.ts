import { type Ref, toRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { ProjectForm } from '@/clients/erp/forms/administrative'
import type { FormRecord } from '@/clients/erp/forms/form-endpoints'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { formatDate } from '@/utils/date-format'
import { area, day, line, tapped } from '@/widgets/fields'
import { rounded } from '@/widgets/fields/amounts'

const budget = (fee: Ref<Amount | null>) =>
  line('项目/业务预算金额(元)', fee, '请输入', { type: 'number', onChanged: () => void (fee.value = rounded(fee.value)) })

export const apply = defineApply({
  order: '项目业务审批单',
  layout: { ...layouts.first, longLabels: 8.6 },

  create: () => ({
    user_id: 0 as Id,
    user_name: '',
    department: '',
    start_time: formatDate(new Date()),
    project_name: '',
    fee: '' as Amount | null,
    describe: '',
    reason: '',
    plan: '',
    duty_name: '',
    duty_id: '' as Id,
  }),

  setup(form, { choosePerson }) {
    const { start_time, project_name, fee, describe, reason, plan } = toRefs(form)
    const chooseDuty = () => choosePerson(({ id, name = '' }) => void Object.assign(form, { duty_id: id, duty_name: name }))
    const long = { max: 300 }
    return {
      fields: [
        line('项目/业务名称', project_name, '请输入'),
        budget(fee),
        tapped('项目/业务负责人', () => form.duty_name, '请选择', chooseDuty),
        day('开始时间', start_time),
        area('项目/业务概述', describe, '请输入', long),
        area('项目/业务必要性', reason, '请输入', long),
        area('项目/业务实施计划', plan, '请输入', long),
      ],
      draft: draftFrom(FlowFormApi['OaProjectReq/LookDraft'], (draft) => {
        restore(form, draft, 'start_time', 'project_name', 'describe', 'reason', 'plan', 'duty_name', 'duty_id')
        form.fee = draft.fee || ''
        return applicantOf(draft)
      }),
    }
  },
})

const refuse = ({ fee }: FormRecord<ProjectForm>) => (Number(fee) ? undefined : '预算金额不能为空')

export const detail = defineDetail({
  load: FlowFormApi['OaProjectReq/LookDetail'],
  refusalAfter: 1000,
  rows: (record) => [
    ['申请人', record.user_name],
    ['所在部门', record.department],
    ['项目/业务名称', record.project_name],
    ['项目/业务预算金额(元)', record.fee || '', { code: 'fee', input: budget(toRef(record, 'fee')) }],
    ['项目/业务负责人', record.duty_name],
    ['开始时间', record.start_time],
    record.describe && ['项目/业务概述', record.describe, { quote: true }],
    record.reason && ['项目/业务必要性', record.reason, { quote: true }],
    record.plan && ['项目/业务实施计划', record.plan, { quote: true }],
  ],
  refuseDecision: refuse,
  edit: {
    rights: 'first',
    refuse,
    save: (record) => FlowFormApi['OaProjectReq/CreateOrUpdateReq']({ context: { form_data: record, step_data: null } }),
  },
})
