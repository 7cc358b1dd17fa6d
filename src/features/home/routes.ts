import type { RouteEntry } from '@/shell/route-entry'

const functionList = () => import('./menu/FunctionListScreen.vue')
const vehicles = () => import('./dashboards/VehicleOverviewScreen.vue')
const lines = () => import('./dashboards/LineDashboardScreen.vue')
const drivers = () => import('./dashboards/DriverOverviewScreen.vue')

const shared: RouteEntry[] = [
  { path: '/driver-function', component: () => import('./dashboards/DriverFunctionScreen.vue') },
  // The phone app opens each overview by several paths.
  { path: '/vehicle', component: vehicles, meta: { index: 1 } },
  { path: '/vehicle-index', name: 'vehicle-function', component: vehicles },
  { path: '/vehicle-page', component: vehicles },
  { path: '/line', component: lines, meta: { index: 1, title: '线路信息总览' } },
  { path: '/Line-index', component: lines },
  { path: '/driver', component: drivers, meta: { index: 1, title: '驾驶员信息总览' } },
  { path: '/Driver-index', component: drivers },
  { path: '/cascader', component: () => import('./dashboards/CompanyCascaderScreen.vue') },
  { path: '/test', component: () => import('./dashboards/TestScreen.vue') },
]

export const enterprise: RouteEntry[] = [
  ...shared,
  { path: '/menu', component: functionList },
  { path: '/menuText', component: functionList },
  { path: '/newMenu', component: functionList },
  { path: '/yhTest', component: () => import('./dashboards/TestScreen.vue') },
  {
    path: '/home',
    component: () => import('./start/EnterpriseHomeScreen.vue'),
    meta: { index: 1, title: 'ERP企业管理平台', keepAlive: true, code: '13060010' },
  },
  { path: '/user-center', component: () => import('./user-centre/UserCentreScreen.vue'), meta: { index: 2, title: '我的' } },
  { path: '/feed-back', component: () => import('./feedback/FeedbackScreen.vue') },
  { path: '/feedback-details', component: () => import('./feedback/FeedbackDetailsScreen.vue') },
  { path: '/app_version', component: () => import('./about/AboutScreen.vue') },
  { path: '/updateLog', component: () => import('./about/UpdateLogScreen.vue') },
  { path: '/logDetails', component: () => import('./about/LogDetailsScreen.vue') },
  { path: '/wage', component: () => import('./payslips/WageScreen.vue'), meta: { index: 1 } },
  { path: '/wage-details', component: () => import('./payslips/WageDetailsScreen.vue'), meta: { index: 2 } },
]

export const manager: RouteEntry[] = [
  ...shared,
  { path: '/menu', component: functionList },
  { path: '/menuText', component: functionList },
  {
    path: '/home',
    component: () => import('./start/ManagerHomeScreen.vue'),
    meta: { index: 1, title: 'ERP企业管理平台', keepAlive: true },
  },
  { path: '/user-center', component: () => import('./user-centre/ManagerUserCentreScreen.vue') },
  { path: '/feed-back', component: () => import('./feedback/ManagerFeedbackScreen.vue') },
  { path: '/feedback-details', component: () => import('./feedback/ManagerFeedbackDetailsScreen.vue') },
]

export const dispatch: RouteEntry[] = [
  ...shared,
  { path: '/menu', component: () => import('./menu/DispatchFunctionListScreen.vue') },
  { path: '/home', component: () => import('./start/DispatchHomeScreen.vue'), meta: { index: 1, title: '公交调度云平台' } },
]
