import { applyScreen, detailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry, RouteMeta } from '@/shell/route-entry'

const reimbursement = () => import('./reimbursement')
const entertainment = () => import('./entertainment')
const expenses = () => import('./expenses')
const advance = () => import('./advance')

const kept = (title: string, index = 2): RouteMeta => ({ index, title, keepAlive: true })

export const enterprise: RouteEntry[] = [
  { path: '/Reimbursement', component: applyScreen(reimbursement), meta: kept('报销单申请') },
  { path: '/Reimbursement-details', component: detailScreen(reimbursement), meta: kept('报销单详情', 3) },
  { path: '/businessServeProcess', component: applyScreen(entertainment), meta: kept('业务招待单') },
  { path: '/businessServeDetail', component: detailScreen(entertainment), meta: kept('业务招待单详情', 4) },
  { path: '/costSpending', component: applyScreen(expenses), meta: kept('费用支出申请') },
  { path: '/costSpendingDetail', component: detailScreen(expenses), meta: kept('费用支出详情', 3) },
  { path: '/cashAdvance', component: applyScreen(advance), meta: kept('预支款申请') },
  { path: '/cashAdvanceDetail', component: detailScreen(advance), meta: kept('预支款申请详情') },
]

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
