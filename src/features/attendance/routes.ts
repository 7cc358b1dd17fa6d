import type { RouteEntry } from '@/shell/route-entry'

const common: RouteEntry[] = [
  {
    path: '/AttendanceManagement',
    component: () => import('./management/AttendanceManagementScreen.vue'),
    meta: { index: 2, title: '考勤管理', keepAlive: true },
  },
  // Lists of drivers live on while one of them is looked at.
  { path: '/summarys', component: () => import('./management/CompanyMonthScreen.vue'), meta: { index: 2, title: '司机汇总' } },
  {
    path: '/statistical',
    component: () => import('./management/DriverCountsScreen.vue'),
    meta: { index: 3, title: '打卡统计', keepAlive: ({ meta }) => (meta.index ?? 0) >= 4 },
  },
  { path: '/monthSummary', component: () => import('./management/DriverMonthScreen.vue'), meta: { index: 4, title: '汇总统计' } },
  { path: '/singleStatistics', component: () => import('./management/DriverCalendarScreen.vue'), meta: { index: 3, title: '统计' } },
]
const dayList = { component: () => import('./management/DayClockListScreen.vue'), meta: { index: 2, title: '出勤统计', keepAlive: true } }

export const enterprise: RouteEntry[] = [...common, { path: '/attendanceDetails', ...dayList }]
export const manager: RouteEntry[] = [...common, { path: '/attendanceDetail', ...dayList }]
export const dispatch: RouteEntry[] = []
