import { applyScreen, detailScreen } from '@/features/approval-core/form-screens'
import type { RouteEntry, RouteMeta } from '@/shell/route-entry'

const workOrder = () => import('./work-order')
const seal = () => import('./seal')
const personnelFiles = () => import('./personnel-files')
const archiveLoan = () => import('./archive-loan')
const contract = () => import('./contract')
const project = () => import('./project')
const certificateLoan = () => import('./certificate-loan')
const news = () => import('./news')

const kept = (title: string, index = 2): RouteMeta => ({ index, title, keepAlive: true })

export const enterprise: RouteEntry[] = [
  { path: '/workProcess', component: applyScreen(workOrder), meta: kept('工作处理单') },
  { path: '/workProcessDetail', component: detailScreen(workOrder), meta: kept('工作处理单详情', 4) },
  { path: '/sealApplication', component: applyScreen(seal), meta: kept('用印申请单') },
  { path: '/application-Details', component: detailScreen(seal), meta: kept('用印申请单详情') },
  { path: '/personnelFiles', component: applyScreen(personnelFiles), meta: kept('人事档案借阅单') },
  { path: '/personnelFilesDetaile', component: detailScreen(personnelFiles), meta: kept('人事档案借阅单详情', 3) },
  { path: '/archivesBorrowing', component: applyScreen(archiveLoan), meta: kept('档案借阅单') },
  { path: '/archivesBorrowingDetaile', component: detailScreen(archiveLoan), meta: kept('档案借阅单详情', 3) },
  { path: '/contractProcess', component: applyScreen(contract), meta: kept('合同审批') },
  { path: '/contractProcessDetail', component: detailScreen(contract), meta: kept('合同审批详情') },
  { path: '/projectBusiness', component: applyScreen(project), meta: kept('项目业务审批单') },
  { path: '/projectBusinessDetaile', component: detailScreen(project), meta: kept('项目业务审批单详情', 3) },
  { path: '/enterpriseCertificateLend', component: applyScreen(certificateLoan), meta: kept('企业证照借用单申请') },
  { path: '/enterpriseCertificateLendDetail', component: detailScreen(certificateLoan), meta: kept('企业证照借用单详情', 4) },
  { path: '/newsInformation', component: applyScreen(news), meta: kept('新闻信息') },
  { path: '/newsInformationDetail', component: detailScreen(news), meta: kept('新闻信息详情', 3) },
]

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
