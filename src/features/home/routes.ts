import type { RouteEntry } from '@/shell/route-entry'

const functionList = () => import('./menu/FunctionListScreen.vue')

export const enterprise: RouteEntry[] = [
  { path: '/menu', component: functionList },
  { path: '/menuText', component: functionList },
  { path: '/newMenu', component: functionList },
]

export const manager: RouteEntry[] = [
  { path: '/menu', component: functionList },
  { path: '/menuText', component: functionList },
]

export const dispatch: RouteEntry[] = [{ path: '/menu', component: () => import('./menu/DispatchFunctionListScreen.vue') }]
