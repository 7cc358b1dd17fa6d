import { detailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry } from '@/shell/route-entry'

const list = () => import('./DocumentListScreen.vue')
const title = '公文详情'
const common: RouteEntry[] = [
  { path: '/DocumentManagement', component: list, meta: { index: 2, title: '公文管理', keepAlive: true } },
  { path: '/Document_Search', component: () => import('./DocumentSearchScreen.vue'), meta: { index: 4, title: '公文搜索' } },
]

export const enterprise: RouteEntry[] = [
  ...common,
  { path: '/Document_Detaile', component: detailScreen(() => import('./document')), meta: { index: 3, title, keepAlive: true } },
  { path: '/Document-screeningt', component: () => import('./DocumentFilterScreen.vue'), meta: { index: 2, title: '公文' } },
  { path: '/attendanceDetail', component: list, meta: { index: 2, title: '出勤明细' } },
]
export const manager: RouteEntry[] = [
  ...common,
  { path: '/Document_Detaile', component: () => import('./ManagerDocumentScreen.vue'), meta: { index: 3, title } },
]
export const dispatch: RouteEntry[] = []
