import { applyScreen, detailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry } from '@/shell/route-entry'

export const enterprise: RouteEntry[] = [
  { path: '/workProcess', component: applyScreen(() => import('./work-order')), meta: { index: 2, title: '工作处理单', keepAlive: true } },
  {
    path: '/workProcessDetail',
    component: detailScreen(() => import('./work-order')),
    meta: { index: 4, title: '工作处理单详情', keepAlive: true },
  },
  { path: '/sealApplication', component: applyScreen(() => import('./seal')), meta: { index: 2, title: '用印申请单', keepAlive: true } },
  {
    path: '/application-Details',
    component: detailScreen(() => import('./seal')),
    meta: { index: 2, title: '用印申请单详情', keepAlive: true },
  },
]

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
