import type { RouteEntry } from '@/shell/route-entry'

const tripEdit = () => import('./TripEditScreen.vue')
const tripDetail = () => import('./TripDetailScreen.vue')
const driverTripList = () => import('./DriverTripListScreen.vue')
const setting = () => import('./ShiftSettingScreen.vue')

const driverShifts = () => import('./DriverPlannedShiftsScreen.vue')
const timeTable = () => import('./TimeTableScreen.vue')
const tableList = () => import('./TableListScreen.vue')

const common: RouteEntry[] = [
  { path: '/add-shift', component: tripEdit, meta: { index: 4 } },
  { path: '/across-detail', component: tripDetail, meta: { index: 4 } },
  { path: '/shift-setting', component: setting, meta: { index: 3 } },
  { path: '/time-table', component: timeTable, meta: { index: 4 } },
  { path: '/table-list', component: tableList, meta: { index: 4 } },
  { path: '/shift-detail', component: () => import('./EmptyDetailScreen.vue'), meta: { index: 4 } },
]

const dispatcher = (keepAlive: boolean): RouteEntry[] => [
  ...common,
  { path: '/shift-management', component: () => import('./PlannedShiftsScreen.vue'), meta: { index: 2, keepAlive: true } },
  { path: '/driver_shift-management', component: driverShifts, meta: { index: 2, title: '我的班次', keepAlive: true } },
  { path: '/shift-list', component: () => import('./TripListScreen.vue'), meta: { index: 3, keepAlive } },
  { path: '/driver_shift-list', component: driverTripList, meta: { index: 3, keepAlive } },
  { path: '/driver_shift-setting', component: setting, meta: { index: 3 } },
  { path: '/driver_add-shift', component: tripEdit, meta: { index: 4 } },
  { path: '/driver_across-detail', component: tripDetail, meta: { index: 4 } },
  { path: '/driver_time-table', component: timeTable, meta: { index: 4 } },
  { path: '/driver_table-list', component: tableList, meta: { index: 4 } },
]

export const enterprise: RouteEntry[] = dispatcher(false)
export const manager: RouteEntry[] = dispatcher(true)
export const dispatch: RouteEntry[] = [
  ...common,
  { path: '/shift-management', component: driverShifts, meta: { index: 2, keepAlive: true } },
  { path: '/shift-list', component: driverTripList, meta: { index: 3, keepAlive: true } },
]
