import type { AnnouncementForm, AnnouncementRecord } from '@/clients/erp/company-message'
import type { AttachmentItem, FlowStepUser, Id } from '@/clients/erp/types'

/** What is written on the screen; persons and files stand beside it. */
export interface Draft {
  title: string
  author: string
  type: Id | null
  type_name: string
  content: string
  /** Nothing: nobody has touched the box. */
  top: number | undefined
  isTimed: boolean
  send_time: string
}
export const emptyDraft = (author = ''): Draft => ({
  ...{ title: '', author, type: null, type_name: '', content: '', top: undefined, isTimed: false, send_time: '' },
})

export const draftOf = (record: AnnouncementRecord, author: string): Draft => ({
  ...{ title: record.title, author, type: record.type, type_name: record.type_name, content: record.content ?? '', top: record.top },
  ...{ isTimed: Number(record.send_type) === 1, send_time: (Number(record.send_type) === 1 && record.send_time) || '' },
})

/** A person in two departments is two nodes of one person: the id stands behind the department's. */
export const personIds = (persons: readonly Pick<FlowStepUser, 'id' | 'i_id'>[]): string[] => [
  ...new Set(persons.map(({ id, i_id }) => String(i_id ?? id).split('_')[1] ?? String(id))),
]

interface Around {
  persons: readonly Pick<FlowStepUser, 'id' | 'i_id'>[]
  cover?: string
  files: readonly AttachmentItem[]
}

/** What goes out: an empty text as one blank, a time only where there is one to wait for. */
export function formOf({ isTimed, content, ...draft }: Draft, { persons, cover = '', files }: Around): AnnouncementForm {
  return {
    ...{ title: draft.title, author: draft.author, user_ids: personIds(persons), type: draft.type, type_name: draft.type_name },
    ...{ image_url: cover, fileList: cover ? [{ url: cover }] : '', content: content || ' ', file_list: [...files], top: draft.top },
    ...{ send_type: isTimed ? 1 : 0, send_time: isTimed ? draft.send_time : '', user_type: 1 },
  }
}

/** A correction goes back whole; what was sent at once keeps the moment at which it was. */
export const correctionOf = (record: AnnouncementRecord, form: AnnouncementForm): AnnouncementRecord => ({
  ...record,
  ...form,
  send_time: form.send_time || (Number(record.send_type) === 1 ? '' : record.send_time),
})
