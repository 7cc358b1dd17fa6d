import type { RouteEntry } from '@/shell/route-entry'

const common: RouteEntry[] = [
  { path: '/carDetial', component: () => import('./VehicleDetailScreen.vue'), meta: { index: 3, title: '车辆详情' } },
  { path: '/monitor-setting', component: () => import('./MonitorSettingScreen.vue'), meta: { index: 4, title: '地图监控设置' } },
  { path: '/sendSMS', name: 'SendSMS', component: () => import('./SendSmsScreen.vue'), meta: { index: 3 } },
  { path: '/sendEmail', component: () => import('./SendEmailScreen.vue'), meta: { index: 3 } },
]

const meta = { index: 2, title: '地图监控', keepAlive: true }
const driver = () => import('./DriverMonitoringScreen.vue')

export const enterprise: RouteEntry[] = [
  ...common,
  { path: '/mapMonitoring', component: () => import('./MonitoringScreen.vue'), meta },
  { path: '/driver_mapMonitoring', component: driver, meta },
]

export const manager: RouteEntry[] = [...enterprise]

export const dispatch: RouteEntry[] = [...common, { path: '/mapMonitoring', component: driver, meta }]
