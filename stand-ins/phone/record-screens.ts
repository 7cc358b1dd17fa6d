/** Detail screens of approval records, by the code of their form. */
const SCREENS: Record<string, string> = {
  20: 'borrowCarDetail',
  21: 'carReturnDetail',
  1000: 'leave',
  1010: 'workOvertime',
  1050: 'routineDetails',
  1060: 'onABusinessTrip',
  1070: 'workProcessDetail',
  1080: 'application-Details',
  1090: 'projectBusinessDetaile',
  1100: 'Reimbursement-details',
  1110: 'workUnionProposalDetail',
  1120: 'partyCommitteeProposalDetail',
  1130: 'businessServeDetail',
  1140: 'contractProcessDetail',
  1150: 'archivesBorrowingDetaile',
  1160: 'newsInformationDetail',
  1170: 'enterpriseCertificateLendDetail',
  1180: 'personnelFilesDetaile',
  1190: 'officialBusinessDetail',
  1200: 'workUnionProcessingDetail',
  1210: 'costSpendingDetail',
  1220: 'busRefuelDetail',
  1230: 'busMaintainDetail',
  1240: 'cashAdvanceDetail',
  1260: 'busUpkeepDetail',
  1340: 'carAppointmentDetail',
  1360: 'guildReimbursementFormDetail',
  1370: 'workUnionContractProcessDetail',
  1380: 'workMeetingMinutesDetail',
  1390: 'workWithdrawMoneyDetail',
}

/** The screen on which the phone opens a record that a list has handed it. */
export function screenOfRecord(record: {
  object_id: number
  detail_id?: number
}): { path: string; query: Record<string, string> } | undefined {
  const { object_id, detail_id } = record
  if (object_id === 30 || object_id === 40)
    return { path: 'Document_Detaile', query: { detail_id: String(detail_id), doc_type: object_id === 30 ? '1' : '2' } }
  const path = SCREENS[object_id]
  return path ? { path, query: { detaile: JSON.stringify(record), is_sp: 'true' } } : undefined
}
