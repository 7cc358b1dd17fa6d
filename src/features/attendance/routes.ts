import type { RouteEntry } from '@/shell/route-entry'

export const enterprise: RouteEntry[] = [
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

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
