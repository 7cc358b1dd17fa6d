import { applyScreen, detailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry } from '@/shell/route-entry'

const inspection = () => import('./inspection')
const fuelRecord = () => import('./FuelRecordScreen.vue')

export const enterprise: RouteEntry[] = [
  { path: '/routineInspection', component: applyScreen(inspection), meta: { index: 3, title: '车辆例检', keepAlive: true } },
  // Kept, since persons for an action are chosen on another screen.
  { path: '/routineDetails', component: detailScreen(inspection), meta: { index: 3, title: '车辆例检详情', keepAlive: true } },
  {
    path: '/routineHis',
    component: () => import('@/features/approval-core/lists/RecordListScreen.vue'),
    meta: { index: 2, title: '车辆例检历史记录' },
  },
  {
    path: '/theGasoline',
    component: () => import('./FuelRecordsScreen.vue'),
    meta: { index: 2, title: '加油管理', code: '13010120' },
  },
  { path: '/add-theGasoline', component: fuelRecord, meta: { index: 3, title: '添加加油' } },
  { path: '/theGasoline-detail', component: fuelRecord, meta: { index: 3, title: '加油详情' } },
]

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
