import { type Ref, toRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { FormDraft, FormRecord } from '@/clients/erp/forms/form-endpoints'
import type { Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { formatDate } from '@/utils/date-format'
import { area, day, line } from '@/widgets/fields'

/** The texts of a proposal, under the names that its service has for them. */
type Texts = Record<string, string>

interface Proposal {
  order: '工会议案' | '党委会议案'
  service: 'OaTradeBill' | 'OaPartyBill'
  name: string
  date: string
  reason: string
}

const nameField = (name: Ref<string>) => line('议案名称', name, '请输入议案名称')

/** What is put to the union or to the party committee: one form, two services. */
export function proposal({ order, service, name, date, reason }: Proposal) {
  const apply = defineApply({
    order,
    layout: { ...layouts.union, labels: { applicant: '汇报人', department: '所在部门' } },

    create: () => ({
      id: '',
      user_id: 0 as Id,
      user_name: '',
      department: '',
      ...({ [name]: '', [date]: formatDate(new Date()), [reason]: '' } as Texts),
      img_list: [],
      file_list: [],
    }),

    setup(form) {
      const texts = form as unknown as Texts
      const text = (field: string) => toRef(texts, field) as Ref<string>
      return {
        fields: [nameField(text(name)), day('议案时间', text(date)), area('申请事由', text(reason), '请输入申请事由')],
        draft: draftFrom(FlowFormApi[`${service}/LookDraft`], (draft: FormDraft<object>) => {
          const kept = draft as unknown as Texts
          restore(texts, kept, name, reason)
          text(date).value = formatDate(kept[date]) || text(date).value
          return applicantOf(draft)
        }),
      }
    },
  })

  const detail = defineDetail({
    load: FlowFormApi[`${service}/LookDetail`],
    ownStateOnly: true,
    rows(record: FormRecord<{ user_name: string; department: string }>) {
      const texts = record as unknown as Texts
      return [
        ['申请人', record.user_name],
        ['所在部门', record.department],
        ['议案名称', texts[name], { code: name, input: nameField(toRef(texts, name) as Ref<string>) }],
        ['议案时间', texts[date]?.slice(0, 10)],
        ['申请事由', texts[reason], { quote: true }],
      ]
    },
    edit: {
      rights: 'each',
      needs: { [name]: '请先输入议案名称' },
      save: (record) => FlowFormApi[`${service}/CreateOrUpdateReq`]({ context: { form_data: record } }),
    },
  })
  return { apply, detail }
}
