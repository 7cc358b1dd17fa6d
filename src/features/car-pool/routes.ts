import { applyScreen, detailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry } from '@/shell/route-entry'

const borrowing = () => import('./borrowing')
const returning = () => import('./returning')
const reservation = () => import('./reservation')

export const enterprise: RouteEntry[] = [
  { path: '/BusDebit', component: () => import('./CarPoolListScreen.vue'), meta: { index: 2, title: '公车管理' } },
  { path: '/busDetails', component: () => import('./CarDetailScreen.vue'), meta: { index: 4, title: '车辆详情' } },
  { path: '/BorrowCarRecord', component: () => import('./BorrowRecordsScreen.vue'), meta: { index: 3, title: '借车记录' } },
  { path: '/BorrowCarApplication', component: applyScreen(borrowing), meta: { index: 4, title: '借车申请单', keepAlive: true } },
  { path: '/borrowCarDetail', component: detailScreen(borrowing), meta: { index: 4, title: '借车申请详情', keepAlive: true } },
  { path: '/carReturnForm', component: applyScreen(returning), meta: { index: 5, title: '还车申请', keepAlive: true } },
  { path: '/carReturnDetail', component: detailScreen(returning), meta: { index: 5, title: '还车申请', keepAlive: true } },
  // Opened by the phone app alone, like the sheet below.
  { path: '/bus-Subscribe', component: applyScreen(reservation), meta: { index: 5, title: '车辆预约', keepAlive: true } },
  { path: '/carAppointmentDetail', component: detailScreen(reservation), meta: { index: 5, title: '车辆预约详情', keepAlive: true } },
  { path: '/bus-subscribeRecord', component: () => import('./ReservationRecordsScreen.vue'), meta: { index: 6, title: '预约记录' } },
  { path: '/Bus-ExaminationApproval', component: () => import('./ApprovalSheetScreen.vue'), meta: { index: 5, title: '审批单子' } },
]

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
