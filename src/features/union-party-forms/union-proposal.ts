import { proposal } from './proposal'

export const { apply, detail } = proposal({
  order: '工会议案',
  service: 'OaTradeBill',
  name: 'bill_name',
  date: 'bill_date',
  reason: 'resaon',
})
