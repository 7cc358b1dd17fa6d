import { toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { sumAmounts, toChineseCapitals } from '@/utils/money-capitals'
import { area, day, deed, detailLines, line, shown } from '@/widgets/fields'
import { rounded } from '@/widgets/fields/amounts'
import { filled, lineRows } from './rows'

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
    const { details, reason } = toRefs(form)

    function sumFees() {
      const before = form.fee_upper
      form.fee_lower = sumAmounts(form.details.map(({ fee }) => fee))
      form.fee_upper = toChineseCapitals(form.fee_lower)
      // The amount decides who must approve.
      if (form.fee_upper && form.fee_upper !== before) reloadFlow()
    }
    const sumCounts = () => void (form.count = sumAmounts(form.details.map(({ count }) => count)))

    const fieldsOf = (one: ReturnType<typeof newLine>) => {
      const { out_date, content, fee, count } = toRefs(one)
      const feeChanged = () => {
        fee.value = rounded(fee.value)
        sumFees()
      }
      return [
        day('支出日期', out_date),
        line('摘要', content, '请输入'),
        line('金额(元)', fee, '请输入', { type: 'number', onChanged: feeChanged }),
        line('单据张数(张)', count, '请输入', { type: 'digit', onChanged: sumCounts }),
      ]
    }
    const removed = () => {
      sumFees()
      sumCounts()
    }

    return {
      fields: [
        deed('增加明细', () => void form.details.push(newLine())),
        detailLines(details, (place) => `费用明细(${place})`, fieldsOf, removed),
        shown('总金额(小写)(元)', () => String(form.fee_lower), '自动计算总金额', true),
        shown('总金额(大写)', () => form.fee_upper, '自动转换大写总金额'),
        shown('单据总数(张)', () => String(form.count), '自动计算总数'),
        area('申请事由', reason, '请输入申请事由'),
      ],
      draft: draftFrom(
        FlowFormApi['OaFormFee/LookDraft'],
        (draft) => {
          restore(form, draft, 'fee_lower', 'fee_upper', 'count', 'reason', 'details')
          return { ...applicantOf(draft), ...(draft.app_dept_id && { dept_id: draft.app_dept_id }) }
        },
        {
          refuse: () =>
            [form.fee_lower, form.fee_upper, form.count].every((total) => total === '') ? '请填写 总金额、总单据张数 后再保存' : undefined,
        },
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
    ...lineRows(record.details, '费用明细', (one) => [
      ['支出日期', one.out_date],
      ['摘要', one.content],
      ['金额', filled(one.fee, '元')],
      ['单据张数', filled(one.count, '张')],
    ]),
    ['总金额（小写）', filled(record.fee_lower, '元')],
    ['总金额（大写）', record.fee_upper],
    ['单据总数', filled(record.count, '张')],
    record.reason && ['申请事由', record.reason, { quote: true }],
  ],
})
