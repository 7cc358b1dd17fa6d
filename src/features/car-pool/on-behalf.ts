import type { Id } from '@/clients/erp/types'
import type { Applicant } from '@/features/approval-core/apply/apply-form'

/** Returns and reservations name whoever was chosen once more, for the flow; nobody until then. */
export interface OnBehalf {
  borrow_id?: Id
  borrow_name?: string
}

/** The first choice changes the question for the flow, also when it is the same person. */
export const onBehalf =
  (form: OnBehalf, { applicant, reloadFlow }: { readonly applicant: Readonly<Applicant>; reloadFlow(): void }) =>
  (_department: unknown, isAnother: boolean): void => {
    const isFirst = form.borrow_id === undefined
    Object.assign(form, { borrow_id: applicant.id, borrow_name: applicant.name })
    if (isFirst && !isAnother) reloadFlow()
  }
