import { keepText } from '@/clients/settings'

/** What screens leave for each other on the device, since the next one may open in another web view. */
export type FlagKey =
  // A record has changed: the list that finds this reads its rows again.
  | 'type_sss' // accidents, added: "2"
  | 'type_ssss' // accidents: the changed one's id
  | 'type_ss' // audits, added
  | 'audit_type' // audits, changed
  | 'is_resh_Warranty' // repair reports; documents in the manager edition
  | 'resh' // pool cars
  | 'refresh' // schedules: stays, so that every list reads anew
  // Where a screen begins when the user comes back.
  | 'active' // feedback: its tab
  | 'state1' // payslip: the month chosen in its history
  | 'state_ss' // history of payslips: the month left
  | 'back' // pool cars: the record that has ended
  | 'Warranty_reshdata' // repair reports: the query to repeat
  | 'title' // records of one form: its name
  | 'object' // records of one form: its code
  // What another screen goes on with.
  | 'APPROVAL_FLOW_ID' // pool cars: the flow of the sheet shown
  | 'Document_Detaile' // documents in the manager edition: the whole entry
  | 'vantrelisswitchwifi' // learning: "1" plays over mobile data too
  // Chosen periods.
  | 'startTime_s' // accidents
  | 'endTime_s'
  | 'startTime_ss' // one driver's accidents
  | 'endTime_ss'
  | 'startTime' // audits
  | 'endTime'
  | 'start_date' // takings, as JSON; fuel, as YYYY-MM
  | 'end_date'

export const leaveFlag = (key: FlagKey, text = '1'): void => keepText(key, text)

/** What was left, '' when nothing was; it stays. */
export const readFlag = (key: FlagKey): string => localStorage.getItem(key) ?? ''

/** The same; whoever asks next finds nothing. */
export function takeFlag(key: FlagKey): string {
  const text = readFlag(key)
  localStorage.removeItem(key)
  return text
}
