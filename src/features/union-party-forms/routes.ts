import { applyScreen, detailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry, RouteMeta } from '@/shell/route-entry'

const workOrder = () => import('./work-order')
const unionProposal = () => import('./union-proposal')
const partyProposal = () => import('./party-proposal')
const meetingMinutes = () => import('./meeting-minutes')
const contract = () => import('./contract')
const drawMoney = () => import('./draw-money')
const reimbursement = () => import('./reimbursement')

const kept = (title: string, index = 2): RouteMeta => ({ index, title, keepAlive: true })

export const enterprise: RouteEntry[] = [
  { path: '/workUnionProcess', component: applyScreen(workOrder), meta: kept('工会工作处理单申请') },
  { path: '/workUnionProcessingDetail', component: detailScreen(workOrder), meta: kept('工会工作处理单详情', 4) },
  { path: '/workUnionProposal', component: applyScreen(unionProposal), meta: kept('工会议案申请') },
  { path: '/workUnionProposalDetail', component: detailScreen(unionProposal), meta: kept('工会议案详情', 4) },
  { path: '/partyCommitteeProposal', component: applyScreen(partyProposal), meta: kept('党委会议案申请') },
  { path: '/partyCommitteeProposalDetail', component: detailScreen(partyProposal), meta: kept('党委会议案详情', 4) },
  { path: '/workMeetingMinutes', component: applyScreen(meetingMinutes), meta: kept('工会会议纪要') },
  { path: '/workMeetingMinutesDetail', component: detailScreen(meetingMinutes), meta: kept('工会会议纪要详情') },
  { path: '/workUnionContractProcess', component: applyScreen(contract), meta: kept('工会合同审批') },
  { path: '/workUnionContractProcessDetail', component: detailScreen(contract), meta: kept('工会合同审批详情') },
  { path: '/workWithdrawMoney', component: applyScreen(drawMoney), meta: kept('工会领款单') },
  { path: '/workWithdrawMoneyDetail', component: detailScreen(drawMoney), meta: kept('工会领款单详情') },
  { path: '/guildReimbursementForm', component: applyScreen(reimbursement), meta: kept('工会报销单') },
  { path: '/guildReimbursementFormDetail', component: detailScreen(reimbursement), meta: kept('工会报销单详情', 3) },
]

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
