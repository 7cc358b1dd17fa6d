import { type DialogOptions, showConfirmDialog } from 'vant'

/** Asks the user, and tells whether the answer was yes. */
export const confirmed = (question: DialogOptions): Promise<boolean> =>
  showConfirmDialog(question).then(
    () => true,
    () => false,
  )
