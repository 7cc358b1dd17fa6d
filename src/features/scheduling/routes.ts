import type { RouteEntry } from '@/shell/route-entry'

const own = () => import('./DriverScheduleScreen.vue')

const common: RouteEntry[] = [
  { path: '/SchedulingEdit', component: () => import('./ScheduleEditScreen.vue'), meta: { index: 2, title: '编辑排班' } },
  { path: '/Timetable', component: () => import('./TimetableScreen.vue'), meta: { index: 2, title: '时刻表', keepAlive: true } },
  {
    path: '/TimetableDetail',
    component: () => import('../shift-management/TableListScreen.vue'),
    meta: { index: 2, title: '时刻表详情' },
  },
]

export const enterprise: RouteEntry[] = [
  ...common,
  {
    path: '/SchedulingManage',
    component: () => import('./ScheduleListScreen.vue'),
    meta: { index: 2, title: '排班管理', keepAlive: true },
  },
  { path: '/driver_SchedulingManage', component: own, meta: { index: 2, title: '我的排班', keepAlive: true } },
]
export const manager: RouteEntry[] = enterprise
export const dispatch: RouteEntry[] = [
  ...common,
  { path: '/SchedulingManage', component: own, meta: { index: 2, title: '排班管理', keepAlive: true } },
]
