import type { AnnouncementQuery } from '@/clients/erp/company-message'
import type { Id } from '@/clients/erp/types'

/** What the list is narrowed to; whole days. */
export interface AnnouncementFilter {
  start: string
  end: string
  /** Nothing: all categories. */
  type: Id | null
  /** 1 read, 2 unread, 3 all. */
  is_read: number
}
export const everything = (): AnnouncementFilter => ({ start: '2023-01-01', end: '2099-01-01', type: null, is_read: 3 })

export const queryOf = ({ start, end, ...filter }: AnnouncementFilter): AnnouncementQuery => ({
  page_index: 1,
  page_size: 20,
  ...filter,
  start: `${start} 00:00:00`,
  end: `${end} 23:59:59`,
})
