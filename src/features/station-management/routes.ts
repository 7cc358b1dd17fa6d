import type { RouteEntry } from '@/shell/route-entry'

export const enterprise: RouteEntry[] = [
  {
    path: '/site-collection',
    name: 'siteCollection',
    component: () => import('./CaptureScreen.vue'),
    meta: { index: 2, keepAlive: true },
  },
  { path: '/station-map', name: 'stationMap', component: () => import('./StationMapScreen.vue'), meta: { index: 3 } },
  { path: '/station-details', name: 'stationDetails', component: () => import('./StationDetailScreen.vue'), meta: { index: 3 } },
  { path: '/siteRank', component: () => import('./StationOrderScreen.vue'), meta: { index: 3 } },
  { path: '/station-setting', name: 'stationSetting', component: () => import('./CaptureSettingScreen.vue'), meta: { index: 3 } },
  { path: '/addStation', component: () => import('./StationFormScreen.vue'), meta: { index: 3 } },
  { path: '/batchaddStation', component: () => import('./BatchAddScreen.vue'), meta: { index: 3 } },
]

export const manager: RouteEntry[] = enterprise
export const dispatch: RouteEntry[] = enterprise
