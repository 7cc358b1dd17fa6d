import type { RouteEntry } from '@/shell/route-entry'

const workCheck = { path: '/workCheck', meta: { index: 1, title: '考勤打卡' } }
const summary: RouteEntry = { path: '/summary', component: () => import('./MonthSummaryScreen.vue'), meta: { index: 2, title: '汇总统计' } }

/** Screens around a driver's request for another state of the vehicle. */
const stateRequests = (before = ''): RouteEntry[] => {
  const asks = { index: 2, title: '车辆申请状态' }
  return [
    {
      path: `/${before}operatingStatus`,
      component: () => import('./StateRequestScreen.vue'),
      // Who looks at the records meanwhile finds the state chosen as it was.
      meta: { ...asks, keepAlive: ({ path }) => path === '/changeRecord' },
    },
    { path: `/${before}changeRecord`, component: () => import('./StateRequestListScreen.vue'), meta: asks },
    {
      path: `/${before}carState`,
      component: () => import('./StateRequestDetailScreen.vue'),
      meta: { index: 2, title: '车辆状态变更详情' },
    },
  ]
}

export const manager: RouteEntry[] = [{ ...workCheck, component: () => import('./WorkCheckScreen.vue') }, summary, ...stateRequests()]

export const enterprise: RouteEntry[] = [
  ...manager,
  { path: '/attendanceSummary', component: () => import('./AttendanceSummaryScreen.vue'), meta: { index: 2, title: '考勤汇总' } },
  ...stateRequests('administrator-'),
]

export const dispatch: RouteEntry[] = [{ ...workCheck, component: () => import('./ClockPictureScreen.vue') }, summary]
