import { computed, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { tell } from '@/shell/tell'
import { dayCountInclusive, formatDate } from '@/utils/date-format'
import { area, choice, day, shown } from '@/widgets/fields'

/** Whether the archives leave the house. */
const TAKEN_ALONG = ['是', '否'].map((name, at) => ({ id: at + 1, name }))
const today = () => formatDate(new Date())

export const apply = defineApply({
  order: '档案借阅单',
  layout: { ...layouts.first, longLabels: true, departmentOf: ([first]) => first, savedDraftOf: 'applicant' },

  create: () => ({
    user_id: null as Id | null,
    user_name: '',
    department: '',
    borrow_type: '' as Id,
    borrow_date: today(),
    back_date: today(),
    resaon: '',
    borrow_day: 1 as Amount,
  }),

  setup(form, { reloadFlow }) {
    const { borrow_type, resaon } = toRefs(form)

    /** Whether the archives would come back before they are taken: then nothing is left of the return. */
    function isReversed(): boolean {
      if (!form.borrow_date || !form.back_date || dayCountInclusive(form.borrow_date, form.back_date)) return false
      Object.assign(form, { back_date: '', borrow_day: '' })
      tell('归还日期不能早于借阅日期')
      return true
    }
    const oneOf = (key: 'borrow_date' | 'back_date') =>
      computed({
        get: () => form[key],
        set(chosen: string) {
          form[key] = chosen
          if (isReversed()) return
          form.borrow_day = form.borrow_date && form.back_date ? dayCountInclusive(form.borrow_date, form.back_date) : ''
        },
      })

    return {
      fields: [
        day('借阅日期', oneOf('borrow_date'), '请选择日期'),
        day('归还日期', oneOf('back_date'), '请选择日期'),
        shown('借阅时长(天)', () => String(form.borrow_day), '自动计算时长', true),
        choice('是否外带', borrow_type, '请选择是否外带', () => TAKEN_ALONG, { onConfirm: reloadFlow }),
        area('申请事由', resaon, '请输入申请事由'),
      ],
      draft: draftFrom(
        FlowFormApi['OaFormBorrow/GetByUser'],
        (draft) => {
          restore(form, draft, 'borrow_date', 'borrow_type', 'resaon')
          Object.assign(form, { back_date: draft.back_date ?? '', borrow_day: draft.borrow_day ?? '' })
          isReversed()
          return applicantOf(draft)
        },
        { refuse: () => (Number(form.borrow_type) ? undefined : '请填写信息后再保存') },
      ),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaFormBorrow/GetByPage'],
  refusalAfter: 1000,
  stepWhenPassed: true,
  rows: (record) => [
    ['申请人', record.created_name],
    ['所在部门', record.dept_name],
    ['借阅日期', record.borrow_date],
    ['归还日期', record.back_date],
    ['借阅时长', record.borrow_day || ''],
    ['是否外带', TAKEN_ALONG[Number(record.borrow_type) - 1]?.name],
    record.resaon && ['申请事由', record.resaon, { quote: true }],
  ],
})
