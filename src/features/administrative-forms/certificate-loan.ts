import { toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { defineApply, draftFrom, fullApplicantOf, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { formatDate } from '@/utils/date-format'
import { area, choice, day, line } from '@/widgets/fields'
import { keepExact } from '@/widgets/fields/amounts'

const LEVELS = ['一般事项', '重大事项'].map((name, at) => ({ id: at + 1, name }))
const WAYS = ['复印', '外带'].map((name, at) => ({ id: at + 1, name }))

export const apply = defineApply({
  order: '企业证照借用',
  layout: layouts.second,

  create: () => ({
    id: 0,
    user_id: 0 as Id,
    user_name: '',
    department: '',
    leave: 1 as Id | null,
    borrow_date: formatDate(new Date()),
    borrow_count: '' as Amount,
    content: '',
    borrow_type: 1 as Id | null,
    resaon: '',
    img_list: [],
    file_list: [],
  }),

  setup(form) {
    const { leave, borrow_date, borrow_count, content, borrow_type, resaon } = toRefs(form)
    return {
      fields: [
        choice('事件程度', leave, '加载中...', () => LEVELS),
        day('借用日期', borrow_date, '加载中...'),
        line('借用份数', borrow_count, '请输入借用份数', { onChanged: keepExact(borrow_count, 'count', '请输入正确格式的数字') }),
        line('证照内容', content, '请输入证照内容'),
        // A way that a draft has from elsewhere stays, and reads like the first.
        choice('借用方式', borrow_type, '请选择借用方式', () => WAYS, { stored: WAYS[0]?.name }),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(FlowFormApi['OaFormCertificate/GetByUser'], (draft) => {
        restore(form, draft, 'content', 'resaon')
        form.borrow_date = formatDate(draft.borrow_date) || form.borrow_date
        if (Number(draft.leave ?? 0) <= LEVELS.length) form.leave = draft.leave || 1
        form.borrow_type = draft.borrow_type || 1
        form.borrow_count = draft.borrow_count || ''
        return fullApplicantOf(draft)
      }),
      toSend: () => ({ ...form, borrow_count: form.borrow_count || 0 }),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaFormCertificate/GetByPage'],
  ownStateOnly: true,
  rows: (record) => [
    ['申请人', record.user_name],
    ['所在部门', record.dept_name],
    ['事件程度', record.leave_name],
    ['借用日期', record.borrow_date?.slice(0, 10)],
    ['借用份数', record.borrow_count],
    ['证照内容', record.content],
    ['借用方式', record.type_name],
    record.resaon && ['申请事由', record.resaon, { quote: true }],
  ],
})
