import type { RouteEntry } from '@/shell/route-entry'

const reader = { path: '/Document_Fileopen', meta: { index: 4, title: '附件阅读' } }

export const enterprise: RouteEntry[] = [
  { ...reader, component: () => import('./attachments/PreviewScreen.vue') },
  { path: '/quorelUser', component: () => import('./tree/TreePickerScreen.vue'), meta: { isChooser: true } },
  { path: '/quorel', component: () => import('./tree/TreePickerDemoScreen.vue') },
]

export const manager: RouteEntry[] = [{ ...reader, component: () => import('./attachments/PdfScreen.vue') }]

export const dispatch: RouteEntry[] = []
