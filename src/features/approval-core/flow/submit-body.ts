import type { AttachmentItem, FlowSubmitBody, Id } from '@/clients/erp/types'
import type { FormKind } from '../flow-submit-table'
import { type FlowDraft, stepsToSend } from './draft-flow'

export interface Attached {
  pictures: readonly AttachmentItem[]
  /** Absent on forms that take everything as pictures. */
  files?: readonly AttachmentItem[]
}

/** A form as it goes out, to be filed or to be kept as a draft. The screen's own record stays as it is. */
export function submitBody(
  kind: FormKind,
  form: object,
  flow: FlowDraft,
  { pictures, files }: Attached,
  draft_id: Id | null,
  as: 'submit' | 'draft',
): FlowSubmitBody {
  const form_data = {
    ...form,
    id: draft_id,
    files: [],
    img_list: [],
    [kind.pictures]: pictures.map(({ url }) => url),
    ...(files && { [kind.files]: files.map(({ name, ...file }) => ({ ...file, [kind.fileName]: name })) }),
  }
  return { context: { form_data, step_data: stepsToSend(flow, as), ...(as === 'submit' && { type: 2 as const }) } }
}
