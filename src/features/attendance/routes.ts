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

export const enterprise: RouteEntry[] = [
  ...common,
  { path: '/attendanceDetails', ...dayList },
  { path: '/administrator-workCheck', component: () => import('./staff/ClockInScreen.vue'), meta: { index: 1, title: '考勤打卡' } },
  { path: '/roterStatistics', component: () => import('./staff/PersonalMonthScreen.vue'), meta: { index: 3, title: '考勤统计' } },
  { path: '/summaryStatistics', component: () => import('./staff/MonthStatisticsScreen.vue'), meta: { index: 2, title: '出勤明细' } },
  { path: '/administrator-summary', component: () => import('./staff/MonthStatisticsScreen.vue'), meta: { index: 2, title: '汇总统计' } },
  {
    path: '/commutingStatistics',
    component: () => import('./staff/StatisticsDetailScreen.vue'),
    meta: { index: 3, title: '上下班统计明细' },
  },
]
export const manager: RouteEntry[] = [...common, { path: '/attendanceDetail', ...dayList }]
export const dispatch: RouteEntry[] = []
