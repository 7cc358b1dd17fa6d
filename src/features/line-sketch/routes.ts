import type { RouteEntry } from '@/shell/route-entry'

export const enterprise: RouteEntry[] = [
  { path: '/bus-sketch', name: 'BusSketch', component: () => import('./BusSketchScreen.vue') },
  { path: '/bus-map/:id/:type/:station/:name', name: 'BusMap', component: () => import('./map/BusMapScreen.vue') },
  { path: '/bus-sq-s', component: () => import('./board/bus-sq-s.vue') },
]
export const manager: RouteEntry[] = enterprise
export const dispatch: RouteEntry[] = enterprise
