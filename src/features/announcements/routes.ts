import type { RouteEntry } from '@/shell/route-entry'

export const enterprise: RouteEntry[] = [
  { path: '/announcementList', component: () => import('./AnnouncementListScreen.vue'), meta: { index: 2, keepAlive: true } },
  { path: '/announcementDetail', component: () => import('./AnnouncementDetailScreen.vue'), meta: { index: 3 } },
  { path: '/announcementAdd', component: () => import('./AnnouncementAddScreen.vue'), meta: { index: 3, keepAlive: true } },
]
export const manager: RouteEntry[] = []
export const dispatch: RouteEntry[] = []
