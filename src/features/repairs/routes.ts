import type { RouteEntry } from '@/shell/route-entry'

const reports = () => import('./RepairReportListScreen.vue')
const report = () => import('./RepairReportFormScreen.vue')
const orders = () => import('./RepairOrderListScreen.vue')
const order = () => import('./RepairOrderDetailScreen.vue')
const item = () => import('./DispatchItemFormScreen.vue')
const materials = () => import('./MaterialStockListScreen.vue')
const material = () => import('./MaterialDetailScreen.vue')

const INNER: RouteEntry[] = [
  { path: '/order-detail', component: order, meta: { index: 5 } },
  { path: '/dispatch-detail', component: item, meta: { index: 5 } },
]
export const enterprise: RouteEntry[] = [
  { path: '/Warranty', component: reports, meta: { index: 2, title: '报修列表', keepAlive: true, code: '13010090' } },
  { path: '/Warranty_selectpage', component: () => import('./RepairFilterScreen.vue'), meta: { index: 3, title: '筛选' } },
  { path: '/Warranty_details', component: report, meta: { index: 3, title: '报修详情', code: '13060030' } },
  { path: '/repair-order', component: orders, meta: { index: 5, keepAlive: true, code: '13010030' } },
  ...INNER,
  { path: '/material-list', component: materials, meta: { index: 6, keepAlive: true, code: '13010020' } },
  { path: '/search-list', component: () => import('./MaterialSearchScreen.vue'), meta: { index: 6 } },
  { path: '/material-detail', component: material, meta: { index: 6, code: '13060020' } },
]
export const manager: RouteEntry[] = [
  { path: '/Warranty', component: reports, meta: { index: 2, title: '报修列表', keepAlive: true } },
  { path: '/Warranty_details', component: report, meta: { index: 3, title: '报修详情' } },
  { path: '/repair-order', component: orders, meta: { index: 5, keepAlive: true } },
  ...INNER,
  { path: '/material-list', component: materials, meta: { index: 6, keepAlive: true } },
  { path: '/material-detail', component: material, meta: { index: 6 } },
]
export const dispatch: RouteEntry[] = []
