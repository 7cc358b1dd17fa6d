import type { RouteEntry } from '@/shell/route-entry'

const functionList = () => import('./menu/FunctionListScreen.vue')
const vehicles = () => import('./dashboards/VehicleOverviewScreen.vue')
const lines = () => import('./dashboards/LineDashboardScreen.vue')
const drivers = () => import('./dashboards/DriverOverviewScreen.vue')

/** The phone app opens each overview by several paths. */
const overviews: RouteEntry[] = [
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
  ...overviews,
  { path: '/yhTest', component: () => import('./dashboards/TestScreen.vue') },
  { path: '/menu', component: functionList },
  { path: '/menuText', component: functionList },
  { path: '/newMenu', component: functionList },
]

export const manager: RouteEntry[] = [
  ...overviews,
  { path: '/menu', component: functionList },
  { path: '/menuText', component: functionList },
]

export const dispatch: RouteEntry[] = [...overviews, { path: '/menu', component: () => import('./menu/DispatchFunctionListScreen.vue') }]
