import type { RouteEntry } from '@/shell/route-entry'

const plans = () => import('./PlanListScreen.vue')
const items = () => import('./PlanItemsScreen.vue')

export const enterprise: RouteEntry[] = [
  { path: '/planlist', component: plans, meta: { keepAlive: true } },
  { path: '/fileList', component: plans },
  { path: '/singlePlan', component: items },
  { path: '/filePlant/:video_id', name: 'filePlant', component: items },
  { path: '/video', component: () => import('./player/VideoScreen.vue') },
  { path: '/fileOpen/:plan_id', name: 'fileOpen', component: () => import('./DocumentReaderScreen.vue') },
  { path: '/SpecialExamination', name: 'SpecialExamintionList', component: () => import('./exam/ExamListScreen.vue') },
  { path: '/SpecialExaminationContent', component: () => import('./exam/ExamScreen.vue') },
  { path: '/report', component: () => import('./exam/ExamReviewScreen.vue') },
  { path: '/echart', name: 'EChart', component: () => import('./PointsScreen.vue') },
  { path: '/integral', component: () => import('./PointRulesScreen.vue') },
]
export const manager: RouteEntry[] = []
export const dispatch: RouteEntry[] = []
