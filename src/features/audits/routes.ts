import type { RouteEntry } from '@/shell/route-entry'

const list = () => import('./AuditListScreen.vue')
const form = () => import('./AuditFormScreen.vue')
const detail = () => import('./AuditDetailScreen.vue')

export const enterprise: RouteEntry[] = [
  { path: '/audit-management', component: list, meta: { index: 2, title: '稽查管理', keepAlive: true, code: '13010080' } },
  { path: '/auditManagement-detail', component: detail, meta: { index: 3, title: '稽查详情', code: '13060040' } },
  { path: '/auditManagement-accident', component: form, meta: { index: 3, title: '添加稽查' } },
]
export const manager: RouteEntry[] = [
  { path: '/audit-management', component: list },
  { path: '/auditManagement-detail', component: detail },
  { path: '/auditManagement-accident', component: form },
]
export const dispatch: RouteEntry[] = []
