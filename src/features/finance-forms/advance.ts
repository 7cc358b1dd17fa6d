import { computed, toRefs, watch } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { AdvanceForm } from '@/clients/erp/forms/finance'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { linkField, linkRow } from '@/features/approval-core/lists/linked-orders'
import { tell } from '@/shell/tell'
import { formatDate } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { sumAmounts, toChineseCapitals } from '@/utils/money-capitals'
import { area, day, deed, detailLines, line, note, shown } from '@/widgets/fields'
import { keepExact } from '@/widgets/fields/amounts'
import { lineRows } from './rows'

const MOST_LINES = 10
const newLine = () => ({ fee: '' as Amount, content: '', remark: '' })
type Line = ReturnType<typeof newLine>

export const apply = defineApply({
  order: '预支款申请',
  layout: { ...layouts.second, labels: { applicant: '申请人', department: '申请部门' }, longLabels: 7 },

  create: () => ({
    id: '',
    user_id: 0 as Id,
    user_name: '',
    req_date: formatDate(new Date()),
    department: '',
    total_fee_lower: 0,
    total_fee_upper: '',
    details: [newLine()],
    relevances: [] as AdvanceForm['relevances'],
    img_list: [],
    file_list: [],
  }),

  setup(form) {
    const { req_date, details, relevances } = toRefs(form)

    /** Counts what has been typed so far, "12." too; only what is asked for, nothing below 0. */
    const total = computed(() => sumAmounts(form.details.map(({ fee }) => Math.max(0, Number.parseFloat(String(fee)) || 0))))
    watch(total, (sum) => void Object.assign(form, { total_fee_lower: sum, total_fee_upper: toChineseCapitals(sum) }), { flush: 'sync' })

    const fieldsOf = (one: Line) => {
      const { fee, content, remark } = toRefs(one)
      return [
        line('金额', fee, '请输入金额', { onChanged: keepExact(fee) }),
        area('申请内容', content, '请输入申请内容'),
        line('备注', remark, '请输入备注'),
      ]
    }
    function addLine() {
      if (form.details.length >= MOST_LINES) tell(`明细最多不超过${MOST_LINES}条`)
      else form.details.push(newLine())
    }

    return {
      fields: [
        day('申请日期', req_date),
        detailLines(details, (place) => (place === 1 ? `费用明细数量：${form.details.length}` : ''), fieldsOf),
        note('说明：如需要添加多项预支，请点击“增加明细”'),
        deed('增加明细', addLine),
        shown('总金额(小写)(元)：', () => String(form.total_fee_lower || '0.00'), '填写明细后自动计算', true),
        shown('总金额(大写)：', () => form.total_fee_upper, '填写明细后自动计算', true),
        linkField('关联工作处理单：', relevances, 1240),
      ],
      draft: draftFrom(
        FlowFormApi['OaFormAdvanceFee/LookDraft'],
        (draft) => {
          // Chosen just now, on a list that outlived the form.
          if (!form.relevances.length) restore(form, draft, 'relevances')
          // An amount that wasn't entered was kept as 0.
          form.details = listOf(draft.details).map((one) => ({ ...newLine(), ...one, fee: one.fee || '' }))
          return applicantOf(draft)
        },
        // One list says how many there are, the other which.
        { files: ({ file_list, files_list }) => listOf(files_list).slice(0, file_list?.length || undefined) },
      ),
      toSend: () => ({ ...form, details: form.details.map((one) => ({ ...one, fee: one.fee || 0 })) }),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaFormAdvanceFee/LookDetail'],
  ownStateOnly: true,
  rows: (record) => [
    ['申请人', record.user_name],
    ['申请部门', record.app_dept_name],
    ...lineRows(record.details, '预支项目', (one) => [
      ['申请内容', one.content],
      ['预支金额', one.fee],
      ['备注', one.remark],
    ]),
    ['合计预支金额(小写)(元)', record.total_fee_lower],
    ['合计预支金额(大写)', record.total_fee_upper],
    linkRow('关联工作处理单', record.relevances, '/workProcessDetail'),
  ],
})
