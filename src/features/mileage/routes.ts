import type { RouteEntry } from '@/shell/route-entry'

const driver = () => import('./DriverMileageScreen.vue')
const meta = { index: 2, title: '里程统计', keepAlive: true }
const common: RouteEntry[] = [
  { path: '/Mileagedetails', component: () => import('./MileageDetailsScreen.vue') },
  { path: '/MileageSetting', component: () => import('./MileageSettingScreen.vue') },
]
export const manager: RouteEntry[] = [
  ...common,
  { path: '/MileageStatistics', component: () => import('./MileageStatisticsScreen.vue'), meta },
  { path: '/driver_MileageStatistics', component: driver, meta },
]
export const enterprise: RouteEntry[] = [
  ...manager,
  {
    path: '/driver_MileageStatistics_Details',
    component: () => import('./MileageDetailsScreen.vue'),
    meta: { index: 2, title: '里程统计' },
  },
]
export const dispatch: RouteEntry[] = [...common, { path: '/MileageStatistics', component: driver, meta }]
