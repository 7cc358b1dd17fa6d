import { computed, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { UnionPaymentForm } from '@/clients/erp/forms/union'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { linkField, linkRow } from '@/features/approval-core/lists/linked-orders'
import { formatDate } from '@/utils/date-format'
import { toChineseCapitals } from '@/utils/money-capitals'
import { area, day, line, shown } from '@/widgets/fields'
import { keepExact } from '@/widgets/fields/amounts'
import { announcedFiles } from './announced-files'
import { useUnionPost } from './union-post'

export const apply = defineApply({
  order: '工会领款单',
  layout: {
    ...layouts.union,
    labels: { applicant: '支款人', department: '所在部门' },
    longLabels: 9,
    draftNeeds: ['id'],
  },

  create: () => ({
    id: '',
    flow_id: 0,
    user_id: 0 as Id,
    user_name: '',
    department: '',
    draw_date: formatDate(new Date()),
    draw_fee: '' as Amount,
    relevances: [] as UnionPaymentForm['relevances'],
    trade_post_name: '',
    resaon: '',
    img_list: [],
    file_list: [],
  }),

  setup(form, { applicant }) {
    const { draw_date, draw_fee, relevances, trade_post_name, resaon } = toRefs(form)
    const post = useUnionPost(trade_post_name, applicant)
    const capitals = computed(() => toChineseCapitals(String(form.draw_fee ?? '')))
    let links = form.relevances
    return {
      fields: [
        shown('工会职务', () => form.trade_post_name, '暂无'),
        day('领款日期', draw_date),
        line('支取金额（小写）元', draw_fee, '请输入支取金额', { onChanged: keepExact(draw_fee) }),
        shown('支取金额（大写）元', () => capitals.value, '', true),
        linkField('关联工会工作处理单', relevances, 1390),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(FlowFormApi['TradeDrawMoney/GetByUser'], (draft) => {
        // Chosen just now, on a list that outlived the form.
        if (!form.relevances.length) restore(form, draft, 'relevances')
        restore(form, draft, 'resaon')
        form.draw_fee = Number(draft.draw_fee) > 0 ? (draft.draw_fee ?? '') : ''
        return applicantOf(draft)
      }),
      figures: () => [form.draw_fee],
      refuse: post.hasCome,
      applicantChosen: post.ask,
      toSend(as) {
        if (as === 'submit') links = form.relevances
        return { ...form, draw_fee: form.draw_fee || 0 }
      },
      reset() {
        post.ask()
        // What was drawn in parts is for the same order.
        form.relevances = links
      },
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['TradeDrawMoney/GetByPage'],
  ownStateOnly: true,
  files: announcedFiles,
  rows: (record) => [
    ['支款人', record.user_name],
    ['所在部门', record.dept_name],
    record.trade_post_name && ['工会职务', record.trade_post_name],
    ['领款时间', record.draw_date],
    ['支取金额（小写）元', record.draw_fee, { code: 'contract_fee' }],
    ['支取金额（大写）元', record.fee_upper, { code: 'contract_fee' }],
    linkRow('关联工会工作处理单', record.relevances, '/workUnionProcessingDetail'),
    record.resaon && ['申请事由', record.resaon, { quote: true }],
  ],
  edit: { rights: 'each' },
})
