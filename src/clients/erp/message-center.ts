import { type ErpContextBody, erpModule, get, post } from './endpoint'
import type { ErpPage } from './request'
import type { ErpPageQuery, Id } from './types'

export interface EmergencyMessage {
  id: Id
  /** 10003 a command, 10004 a plan. */
  model: number
  title: string
  /** "1" unread, "2" read. */
  state: Id
  dept_name: string
  write_user_name: string
  created_date: string
  content: string
  // Only of plans:
  files?: { name: string; url: string }[] | null
  plan_material?: string
  team_name?: string
  user_name?: string
}

export const MessageCenterApi = erpModule({
  'MessageCenter/DsMessageList': get<ErpPageQuery & { model: number; begin: string; end: string }, ErpPage<EmergencyMessage>>(),
  'MessageCenter/QueryDSMessageCount': get<{ begin: string; end: string; state: 1 }, { common_count: number; plan_count: number }>(),
  'MessageCenter/ReadMessage': post<ErpContextBody<Id[]>, unknown>(),
  'MessageCenter/DSMessageDetail': get<{ model: Id; id: Id }, EmergencyMessage>(),
})
