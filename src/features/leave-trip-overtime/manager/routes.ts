import { managerDetailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry } from '@/shell/route-entry'

const details = () => import('./details')

export const manager: RouteEntry[] = [
  { path: '/vacate', component: () => import('./LeaveScreen.vue'), meta: { index: 2, title: '我的申请', keepAlive: true } },
  { path: '/overtime', component: () => import('./OvertimeScreen.vue'), meta: { index: 2, title: '加班单', keepAlive: true } },
  {
    path: '/leave',
    component: managerDetailScreen(() => details().then(({ leave }) => leave)),
    meta: { index: 3, title: '请假单详情', keepAlive: true },
  },
  {
    path: '/workOvertime',
    component: managerDetailScreen(() => details().then(({ overtime }) => overtime)),
    meta: { index: 3, title: '加班单详情', keepAlive: true },
  },
]
