import { toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { expenseLines, expenseRows } from '@/features/finance-forms/expense-lines'
import { formatDate } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { fromChineseCapitals, sumAmounts, toChineseCapitals } from '@/utils/money-capitals'
import { area, shown } from '@/widgets/fields'
import { useUnionPost } from './union-post'

const newLine = () => ({ remark: '', count: '' as Amount, fee: '' as Amount, pay_date: '' })

export const apply = defineApply({
  order: '工会报销单',
  layout: {
    ...layouts.first,
    longLabels: true,
    attachments: { most: Number.POSITIVE_INFINITY, addTile: true, size: 'KB', title: '图片/文件' },
    bareFlow: true,
    savedDraftOf: 'applicant',
    draftRefusalMs: 2500,
  },

  create: () => ({
    user_id: 0 as Id,
    user_name: '',
    department: '',
    trade_post_name: '',
    dept_id: 0 as Id,
    total_fee: '' as Amount,
    fee_upper: '',
    doc_count: '' as Amount,
    resaon: '',
    detail_create: [newLine()],
  }),

  setup(form, { applicant, reloadFlow }) {
    const { detail_create, total_fee, fee_upper, doc_count, trade_post_name, resaon } = toRefs(form)
    const post = useUnionPost(trade_post_name, applicant)
    const { fields, refuseDraft } = expenseLines({
      lines: detail_create,
      newLine,
      partsOf(one) {
        const { pay_date: date, remark: content, fee, count } = toRefs(one)
        return { date, content, fee, count }
      },
      total: total_fee,
      capitals: fee_upper,
      count: doc_count,
      // A sum of 0 is spelt out here.
      spell: (total) => toChineseCapitals(String(total)),
      reloadFlow,
    })

    return {
      fields: [shown('工会职务', () => form.trade_post_name, '暂无', false), ...fields, area('申请事由', resaon, '请输入申请事由')],
      draft: draftFrom(
        FlowFormApi['TradeReimbursement/GetByUser'],
        (draft) => {
          restore(form, draft, 'fee_upper', 'doc_count', 'resaon')
          form.detail_create = listOf(draft.details).map((one) => ({ ...newLine(), ...one, pay_date: formatDate(one.pay_date) }))
          const sum = () => sumAmounts(form.detail_create.map(({ fee }) => fee))
          form.total_fee = form.fee_upper && (fromChineseCapitals(form.fee_upper) || sum())
          return applicantOf(draft)
        },
        { refuse: refuseDraft, asSent: ({ details, ...draft }) => ({ ...draft, detail_create: details }) },
      ),
      refuse: post.hasCome,
      applicantChosen: post.ask,
      reset: post.ask,
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['TradeReimbursement/GetByPage'],
  ownStateOnly: true,
  refusalAfter: 1000,
  files: 'files_list',
  rows: (record) => [
    ['申请人', record.user_name],
    ['所在部门', record.dept_name],
    ['工会职务', record.trade_post_name],
    ...expenseRows(
      '支出明细',
      listOf(record.details).map(({ pay_date, remark: content, fee, count }) => ({ date: pay_date?.slice(0, 10), content, fee, count })),
      { fee: record.total_fee, capitals: record.fee_upper, count: record.doc_count },
    ),
    record.resaon && ['申请事由', record.resaon, { quote: true }],
  ],
})
