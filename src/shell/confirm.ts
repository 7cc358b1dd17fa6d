import { type DialogOptions, showConfirmDialog } from 'vant'
import { holdNextTap } from './quick-taps'

/** Asks the user, and tells whether the answer was yes. */
export function confirmed(question: DialogOptions): Promise<boolean> {
  holdNextTap()
  return showConfirmDialog(question).then(
    () => true,
    () => false,
  )
}
