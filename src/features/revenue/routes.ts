import type { RouteEntry } from '@/shell/route-entry'

const figures = () => import('./RevenueDetailScreen.vue')

export const enterprise: RouteEntry[] = [
  { path: '/revenue-statistics', component: () => import('./RevenueScreen.vue'), meta: { index: 2, keepAlive: true } },
  { path: '/revenue-details', component: figures, meta: { index: 3 } },
  { path: '/vehicle-details', component: figures, meta: { index: 3 } },
  { path: '/coin-operated-list', component: () => import('./CoinBoxListScreen.vue'), meta: { index: 3, keepAlive: true } },
  { path: '/coin-operated-details', component: () => import('./CoinBoxDetailScreen.vue'), meta: { index: 4 } },
]
export const manager: RouteEntry[] = []
export const dispatch: RouteEntry[] = []
