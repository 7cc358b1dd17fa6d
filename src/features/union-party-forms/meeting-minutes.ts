import { toRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { formatDate } from '@/utils/date-format'
import { area, day, line } from '@/widgets/fields'
import { oneDepartment } from '@/widgets/fields/departments'
import { announcedFiles } from './announced-files'

export const apply = defineApply({
  order: '工会会议纪要',
  layout: { ...layouts.union, labels: { applicant: '拟稿人', department: '所在部门' }, draftNeeds: ['id'] },

  create: () => ({
    id: '',
    user_id: '' as Id,
    user_name: '',
    department: '',
    sponsor: 0 as Id,
    sponsor_name: '',
    work_title: '',
    proposal_date: formatDate(new Date()),
    resaon: '',
    img_list: [],
    files_list: [],
  }),

  setup(form) {
    const { sponsor, sponsor_name, work_title, proposal_date, resaon } = toRefs(form)
    return {
      fields: [
        oneDepartment('主办单位', sponsor, sponsor_name, '请选择主办单位'),
        day('议案日期', proposal_date),
        line('标题', work_title, '请输入标题'),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(FlowFormApi['TradeWorkSummary/GetByUser'], (draft) => {
        const { sponsor, sponsor_name = '', work_title, proposal_date, resaon = '' } = draft
        if (Number(sponsor)) Object.assign(form, { sponsor, sponsor_name })
        form.work_title = work_title || form.work_title
        form.proposal_date = formatDate(proposal_date) || form.proposal_date
        form.resaon = resaon
        return applicantOf(draft)
      }),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['TradeWorkSummary/GetByPage'],
  ownStateOnly: true,
  files: announcedFiles,
  rows: (record) => [
    ['拟稿人', record.user_name],
    ['所在部门', record.dept_name],
    ['主办单位', record.sponsor_name],
    ['议案时间', record.proposal_date?.slice(0, 10)],
    ['标题', record.work_title, { code: 'work_title', input: line('标题', toRef(record, 'work_title'), '请输入标题') }],
    record.resaon && ['申请事由', record.resaon, { quote: true }],
  ],
  edit: {
    rights: 'each',
    needs: { work_title: '请先输入标题' },
    save: (record) => FlowFormApi['TradeWorkSummary/EditRecord']({ context: { form_data: record } }),
  },
})
