import { applyScreen, detailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry } from '@/shell/route-entry'

export const enterprise: RouteEntry[] = [
  { path: '/vacate', component: applyScreen(() => import('./leave')), meta: { index: 2, title: '请假单', keepAlive: true } },
  { path: '/leave', component: detailScreen(() => import('./leave')), meta: { index: 3, title: '请假单详情', keepAlive: true } },
]

export { manager } from './manager/routes'

export const dispatch: RouteEntry[] = []
