import { registerHandler } from '@/clients/host'

/** Closes an open dialog as its own button does: a question with no, a message as read. */
function closeDialog(): boolean {
  const dialog = [...document.querySelectorAll('.van-dialog')].filter((one) => one.getClientRects().length > 0).pop()
  const button = dialog?.querySelector<HTMLElement>('.van-dialog__cancel, .van-dialog__confirm')
  button?.click()
  return Boolean(button)
}

/**
 * What the phone's back key does from now on, unless a dialog lies over the screen. `answer` is what the phone app hears first.
 * Call what it returns to give the key back.
 */
export const onBackKey = (run: () => void, answer = ''): (() => void) =>
  registerHandler('clickBack', answer, () => {
    if (!closeDialog()) run()
  })
