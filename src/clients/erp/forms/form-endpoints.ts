import { type ErpContextBody, get, post } from '../endpoint'
import type { ErpPage } from '../request'
import type { AttachmentItem, ErpPageQuery, FlowFormRecord, FlowSubmitBody, Id } from '../types'

/** What every draft has beside the form's own fields. */
interface DraftHead {
  id: Id
  user_id?: Id
  user_name?: string
  app_dept_name?: string
  img_list?: string[] | null
  file_list?: AttachmentItem[] | null
  files_list?: AttachmentItem[] | null
}
type With<Head, F> = Omit<Head, keyof F> & F
export type FormDraft<F> = With<DraftHead, Partial<F>>
export type FormRecord<F> = With<FlowFormRecord, F>

// Every approval form has the same few endpoints, under names of its own.

/** The user's draft, null when there is none. */
export const draft = <F>() => get<{ user_id: Id }, FormDraft<F> | null>()
/** One stored form. */
export const record = <F>() => get<{ id: Id }, FormRecord<F>>()
/** One stored form, as the only element of a list. */
export const records = <F>() => post<{ id: Id }, FormRecord<F>[]>()
export const submit = () => post<FlowSubmitBody, FlowFormRecord>()
export const saveDraft = () => post<FlowSubmitBody, unknown>()
/** An approver's change: the whole stored form. */
type FormChange = ErpContextBody<{ form_data: object; step_data?: null }>
export const change = () => post<FormChange, unknown>()
export const submitOrChange = () => post<FlowSubmitBody | FormChange, FlowFormRecord>()

/** A form as others link to it. */
export interface LinkItem {
  id: Id
  flow_code: string
  apply_date: string
  apply_reason: string
  apply_content: string
}
/** Forms to link to; `state` 0 is any. */
export const links = () => get<ErpPageQuery & { content: string; state: number }, ErpPage<LinkItem>>()
