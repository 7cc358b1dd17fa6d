import type { RouteEntry } from '@/shell/route-entry'

const common: RouteEntry[] = [
  {
    path: '/track-playback-setting',
    component: () => import('./PlaybackSettingScreen.vue'),
    meta: { index: 5, title: '轨迹回放设置' },
  },
  { path: '/trajectory-velocity', component: () => import('./SpeedAnalysisScreen.vue'), meta: { index: 5, title: '轨迹速度分析' } },
]

const driver = () => import('./DriverPlaybackScreen.vue')
const meta = { index: 4, title: '轨迹回放', keepAlive: true }

export const manager: RouteEntry[] = [
  ...common,
  { path: '/track-playback', component: () => import('./TrackPlaybackScreen.vue'), meta },
  { path: '/driver_TrackPlayback', component: driver, meta: { ...meta, index: 2 } },
]

export const enterprise: RouteEntry[] = [
  ...manager,
  { path: '/track-playback-Web', component: () => import('./WebPlaybackScreen.vue'), meta },
]

export const dispatch: RouteEntry[] = [...common, { path: '/track-playback', component: driver, meta }]
