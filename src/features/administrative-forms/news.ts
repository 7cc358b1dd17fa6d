import { toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { formatDate } from '@/utils/date-format'
import { area, choice, day, line } from '@/widgets/fields'

const KINDS = ['常规类信息', '经营类信息', '人事类信息'].map((name, at) => ({ id: at + 1, name }))

export const apply = defineApply({
  order: '新闻信息单',
  layout: {
    ...layouts.first,
    attachments: { size: 'KB', kitLimit: 5, title: '图片/文件（最多分别上传五份）' },
    submitAfter: 1000,
    savedDraftOf: 'applicant',
  },

  create: () => ({
    user_id: null as Id | null,
    user_name: '',
    department: null as string | null,
    flow_id: null as Id | null,
    new_title: '',
    plan_date: formatDate(new Date()) as string | null,
    resaon: '',
    type: null as Id | null,
  }),

  setup(form, { reloadFlow }) {
    const { new_title, plan_date, resaon, type } = toRefs(form)
    return {
      fields: [
        line('新闻标题', new_title, '请输入新闻标题'),
        choice('信息类别', type, '请选择信息类别', () => KINDS, { title: '事件类型', onConfirm: reloadFlow }),
        day('拟发时间', plan_date),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(FlowFormApi['OaFormNews/LookDraft'], (draft) => {
        restore(form, draft, 'flow_id', 'new_title', 'resaon', 'type')
        form.plan_date = draft.plan_date ?? null
        return applicantOf(draft)
      }),
      /** The next day has to be chosen. */
      reset: () => void (form.plan_date = null),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaFormNews/LookDetail'],
  refusalAfter: 1000,
  copiesAfterAgreement: true,
  rows: (record) => [
    ['申请人', record.user_name],
    ['所在部门', record.department],
    ['新闻标题', record.new_title],
    ['信息类别', record.type_name],
    ['拟发时间', record.plan_date],
    record.resaon && ['申请事由', record.resaon, { quote: true }],
  ],
})
