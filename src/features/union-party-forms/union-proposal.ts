import { toRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { formatDate } from '@/utils/date-format'
import { proposalFields, proposalLayout, proposalRows, refuseName } from './proposals'

export const apply = defineApply({
  order: '工会议案',
  layout: proposalLayout,

  create: () => ({
    id: '',
    user_id: 0 as Id,
    user_name: '',
    department: '',
    bill_name: '',
    bill_date: formatDate(new Date()),
    resaon: '',
    img_list: [],
    file_list: [],
  }),

  setup(form) {
    const { bill_name, bill_date, resaon } = toRefs(form)
    return {
      fields: proposalFields(bill_name, bill_date, resaon),
      draft: draftFrom(FlowFormApi['OaTradeBill/LookDraft'], (draft) => {
        restore(form, draft, 'bill_name', 'resaon')
        form.bill_date = formatDate(draft.bill_date) || form.bill_date
        return applicantOf(draft)
      }),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaTradeBill/LookDetail'],
  ownStateOnly: true,
  rows: (record) => proposalRows(record, 'bill_name', toRef(record, 'bill_name'), record.bill_date, record.resaon),
  edit: {
    rights: 'each',
    refuse: ({ bill_name }) => refuseName(bill_name),
    save: (record) => FlowFormApi['OaTradeBill/CreateOrUpdateReq']({ context: { form_data: record } }),
  },
})
