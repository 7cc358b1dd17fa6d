import type { RouteEntry } from '@/shell/route-entry'

export const enterprise: RouteEntry[] = [
  { path: '/quorelUser', component: () => import('./tree/TreePickerScreen.vue') },
  { path: '/quorel', component: () => import('./tree/TreePickerDemoScreen.vue') },
]

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
