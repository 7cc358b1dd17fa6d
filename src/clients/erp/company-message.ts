import { type ErpContextBody, erpModule, post } from './endpoint'
import type { AttachmentItem, ErpPageQuery, Id } from './types'

export interface AnnouncementQuery extends ErpPageQuery {
  type?: Id | null
  /** 1 read, 2 unread, 3 all. */
  is_read?: number
  start?: string
  end?: string
}

export interface AnnouncementRecord {
  id: Id
  title: string
  /** HTML. */
  content: string
  author: string
  type: Id | null
  type_name: string
  image_url: string
  top: number
  /** 1: held back until `send_time`. */
  send_type: number
  send_time: string
  state: number
  is_read: number
  user_ids: Id[]
  user_type: 1
  file_list: AttachmentItem[] | null
  created_date: string
}

export interface AnnouncementForm
  extends Pick<
    AnnouncementRecord,
    'title' | 'author' | 'user_ids' | 'type' | 'type_name' | 'image_url' | 'content' | 'send_type' | 'send_time' | 'user_type'
  > {
  /** The cover; '' without one. */
  fileList: { url: string }[] | ''
  file_list: AttachmentItem[]
  top?: number
}

export const CompanyMessageApi = erpModule({
  'ErpCompanyMessage/GetRecord': post<AnnouncementQuery, AnnouncementRecord[]>(),
  'ErpCompanyMessage/Add': post<ErpContextBody<AnnouncementForm>, unknown>(),
  'ErpCompanyMessage/Edit': post<ErpContextBody<AnnouncementRecord>, unknown>(),
  'ErpCompanyMessage/Delete': post<ErpContextBody<Id[]>, unknown>(),
  /** Marks as read. */
  'ErpCompanyMessage/AddSign': post<ErpContextBody<Id[]>, unknown>(),
  /** `state` 1: has read it. */
  'ErpCompanyMessage/GetRead': post<ErpContextBody<Id>, { name: string; state: number }[]>(),
})
