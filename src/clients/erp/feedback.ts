import { type ErpContextBody, erpModule, post } from './endpoint'
import type { ErpPage } from './request'
import type { ErpPageQuery, Id } from './types'

export interface AdviceRecord {
  user_id: Id
  user_name: string
  dept_name: null
  type: 2
  content: string
  created_date: string
}

export interface SysVersionRecord {
  title: string
  created_date: string
  /** HTML. */
  content: string
}

export const FeedbackApi = erpModule({
  'AdviceRecord/List': post<(ErpPageQuery & { user_id: Id; created_date: string[] }) | undefined, ErpPage<AdviceRecord>>(),
  'AdviceRecord/AddOrEdit': post<ErpContextBody<AdviceRecord>, unknown>(),
  'SysVersion/GetRecord': post<{ type: 3 }, SysVersionRecord[]>(),
})
