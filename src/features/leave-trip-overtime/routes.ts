import { applyScreen, detailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry, RouteMeta } from '@/shell/route-entry'
import { manager as managerForms } from './manager/routes'

const leave = () => import('./leave')
const overtime = () => import('./overtime')
const trip = () => import('./trip')
const outing = () => import('./outing')

const filled = (title: string, code?: string): RouteMeta => ({ index: 2, title, keepAlive: true, ...(code && { code }) })
const read = (title: string): RouteMeta => ({ index: 3, title, keepAlive: true })

/** What the user has filed of one form. */
const history = (path: string, title: string, keepAlive = false): RouteEntry => ({
  path,
  component: () => import('@/features/approval-core/lists/RecordListScreen.vue'),
  meta: { index: 2, title, keepAlive },
})

export const enterprise: RouteEntry[] = [
  { path: '/vacate', component: applyScreen(leave), meta: filled('请假单') },
  { path: '/overtime', component: applyScreen(overtime), meta: filled('加班单', '13020020') },
  { path: '/travelAlone', component: applyScreen(trip), meta: filled('出差单') },
  { path: '/officialBusiness', component: applyScreen(outing), meta: filled('公出') },
  { path: '/leave', component: detailScreen(leave), meta: read('请假单详情') },
  { path: '/workOvertime', component: detailScreen(overtime), meta: read('加班单详情') },
  { path: '/onABusinessTrip', component: detailScreen(trip), meta: read('出差单详情') },
  { path: '/officialBusinessDetail', component: detailScreen(outing), meta: read('公出详情') },
  history('/vacateitem', '请假单'),
  history('/historyOfOvertimeOrders', '加班单历史记录'),
  history('/travelHistory', '出差单历史记录'),
  {
    path: '/relateOvertimeList',
    component: () => import('./RelateOvertimeScreen.vue'),
    // The mark stands while an order is looked at.
    meta: { index: 3, title: '关联加班单列表', isChooser: true, keepAlive: ({ path }) => path === '/workOvertime' },
  },
]

export const manager: RouteEntry[] = [
  ...managerForms,
  history('/vacateitem', '请假单', true),
  history('/historyOfOvertimeOrders', '加班单历史记录', true),
]

export const dispatch: RouteEntry[] = []
