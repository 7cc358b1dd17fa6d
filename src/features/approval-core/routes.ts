import type { RouteEntry } from '@/shell/route-entry'

export const enterprise: RouteEntry[] = [
  { path: '/process-participant-list', component: () => import('./people/ParticipantListScreen.vue') },
  { path: '/check-copy-list', component: () => import('./people/CopyReadersScreen.vue'), meta: { index: 4 } },
]

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
