import type { RouteEntry } from '@/shell/route-entry'

const detail = () => import('./AlarmDetailScreen.vue')

export const enterprise: RouteEntry[] = [
  { path: '/PoliceStatistics', component: () => import('./AlarmStatisticsScreen.vue'), meta: { index: 3, keepAlive: true } },
  {
    path: '/PoliceStatisticsDriver',
    component: () => import('./DriverAlarmsScreen.vue'),
    meta: { index: 3, keepAlive: true, code: '13060070' },
  },
  { path: '/policeStatisticsDetail', component: detail, meta: { index: 4 } },
  { path: '/policeStatisticsDetailDriver', component: detail, meta: { index: 4 } },
  { path: '/policeStatisticsEdit', component: () => import('./AlarmHandlingScreen.vue'), meta: { index: 5 } },
  { path: '/reportComplaint', component: () => import('./AlarmAppealScreen.vue'), meta: { index: 5 } },
  { path: '/complaintRecord', component: () => import('./AppealListScreen.vue'), meta: { index: 5 } },
  { path: '/reportToThePoliceComplaint', component: () => import('./AppealDetailScreen.vue'), meta: { index: 5 } },
  {
    path: '/integratedService',
    component: () => import('./EmergencyListScreen.vue'),
    meta: { index: 5, keepAlive: true, code: '13070010' },
  },
  {
    path: '/integratedService-detail',
    component: () => import('./EmergencyDetailScreen.vue'),
    meta: { index: 5, keepAlive: true, code: '13070020' },
  },
]
export const manager: RouteEntry[] = []
export const dispatch: RouteEntry[] = []
