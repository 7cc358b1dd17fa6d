import type { RouteEntry, RouteMeta } from '@/shell/route-entry'

const form = () => import('./AccidentFormScreen.vue')
const detail = () => import('./AccidentDetailScreen.vue')
const costs = () => import('./AccidentCostScreen.vue')
/** A look at an attached document leaves what was entered as it is. */
const filled = (title: string): RouteMeta => ({ index: 3, title, keepAlive: ({ path }) => path === '/Document_Fileopen' })

export const enterprise: RouteEntry[] = [
  {
    path: '/accident-management',
    component: () => import('./AccidentListScreen.vue'),
    meta: { index: 2, title: '事故管理', keepAlive: true, code: '13010070' },
  },
  { path: '/add-accident', component: form, meta: filled('添加事故') },
  { path: '/accident-detail', component: detail, meta: filled('事故详情') },
  { path: '/theGasoline-cost', component: costs, meta: { index: 3, title: '编辑加油', code: '13060050' } },
  {
    path: '/Accident-driver',
    component: () => import('./DriverAccidentListScreen.vue'),
    meta: { index: 2, title: '事故管理-司机版', keepAlive: true },
  },
  { path: '/detail-driver', component: detail, meta: { index: 3, title: '事故详情-司机版' } },
]
export const manager: RouteEntry[] = [
  { path: '/accident-management', component: () => import('./ManagerAccidentListScreen.vue'), meta: { index: 2, title: '事故管理' } },
  { path: '/add-accident', component: form, meta: filled('添加事故') },
  { path: '/accident-detail', component: detail, meta: filled('事故详情') },
  { path: '/accident-cost', component: costs, meta: { index: 3, title: '编辑事故费用' } },
  { path: '/auditManagement-cost', component: costs },
]
export const dispatch: RouteEntry[] = []
