import { proposal } from './proposal'

export const { apply, detail } = proposal({
  order: '党委会议案',
  service: 'OaPartyBill',
  name: 'party_name',
  date: 'party_date',
  reason: 'party_resaon',
})
