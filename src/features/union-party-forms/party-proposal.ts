import { toRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { formatDate } from '@/utils/date-format'
import { proposalFields, proposalLayout, proposalRows, refuseName } from './proposals'

export const apply = defineApply({
  order: '党委会议案',
  layout: proposalLayout,

  create: () => ({
    id: '',
    user_id: 0 as Id,
    user_name: '',
    department: '',
    party_name: '',
    party_date: formatDate(new Date()),
    party_resaon: '',
    img_list: [],
    file_list: [],
  }),

  setup(form) {
    const { party_name, party_date, party_resaon } = toRefs(form)
    return {
      fields: proposalFields(party_name, party_date, party_resaon),
      draft: draftFrom(FlowFormApi['OaPartyBill/LookDraft'], (draft) => {
        restore(form, draft, 'party_name', 'party_resaon')
        form.party_date = formatDate(draft.party_date) || form.party_date
        return applicantOf(draft)
      }),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaPartyBill/LookDetail'],
  ownStateOnly: true,
  rows: (record) => proposalRows(record, 'party_name', toRef(record, 'party_name'), record.party_date, record.party_resaon),
  edit: {
    rights: 'each',
    refuse: ({ party_name }) => refuseName(party_name),
    save: (record) => FlowFormApi['OaPartyBill/CreateOrUpdateReq']({ context: { form_data: record } }),
  },
})
