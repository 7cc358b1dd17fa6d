import type { RouteEntry } from '@/shell/route-entry'

/** The screens that the page opens with; every other one stands in `routes.ts`. */
export const first: RouteEntry[] = [
  { path: '/', component: () => import('@/shell/StartScreen.vue') },
  { path: '/login', component: () => import('@/features/account/login/DispatchLoginScreen.vue') },
]
