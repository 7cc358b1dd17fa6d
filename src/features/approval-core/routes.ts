import type { RouteEntry } from '@/shell/route-entry'

const recordList = () => import('./lists/RecordListScreen.vue')
const lists: RouteEntry[] = [
  { path: '/commission', component: recordList, meta: { index: 2, title: '待办', keepAlive: true } },
  { path: '/MyApplication', component: recordList, meta: { index: 2, title: '我的申请', keepAlive: true } },
]

export const enterprise: RouteEntry[] = [
  ...lists,
  {
    path: '/ApprovalFor',
    component: () => import('./centre/ApprovalCentreScreen.vue'),
    meta: { index: 2, title: '审批单', keepAlive: true, code: '13010150' },
  },
  { path: '/ApprovalForsearchpage', component: () => import('./centre/FormSearchScreen.vue'), meta: { index: 3, title: '审批单搜索' } },
  { path: '/search-approvalFor', component: () => import('./centre/RecordSearchScreen.vue'), meta: { index: 3, title: '审批单搜索' } },
  { path: '/application-Record', component: recordList, meta: { index: 2, title: '用印申请单记录' } },
  {
    path: '/linkFormRecordList',
    component: () => import('./lists/LinkRecordsScreen.vue'),
    meta: { index: 3, title: '关联审批单', keepAlive: true, isChooser: true },
  },
  { path: '/process-participant-list', component: () => import('./people/ParticipantListScreen.vue') },
  { path: '/check-copy-list', component: () => import('./people/CopyReadersScreen.vue'), meta: { index: 4 } },
]

export const manager: RouteEntry[] = lists

export const dispatch: RouteEntry[] = []
