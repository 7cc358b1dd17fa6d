import { onShow } from '@/shell/screen'

/**
 * Tells what the user does to a form from what answers do to it: an event of theirs ends with another form than it began with.
 * `hears` goes on the element around the form and all that opens over it.
 */
export function useTouch(form: object) {
  let touched = false
  let before = ''
  let isNew = true
  const begin = () => void (before = touched ? '' : JSON.stringify(form))
  const end = () => void (touched ||= JSON.stringify(form) !== before)
  // What was chosen on another screen is taken back while this one shows again.
  onShow(begin)

  return {
    hears: {
      onClickCapture: begin,
      onClick: end,
      onInputCapture: begin,
      onInput: end,
      // A wheel counts when the finger leaves it, or when it has come to rest.
      onTouchendCapture: begin,
      onTouchend: end,
      onTransitionendCapture: begin,
      onTransitionend: end,
      // The form doesn't know of a word before it is chosen.
      onCompositionstart: () => void (touched = true),
    },
    /** Once everything that takes a choice back has said so. One that a new form begins with, since the page was loaded anew meanwhile, keeps no draft away. */
    heardAll: () =>
      onShow(() => {
        if (!isNew) end()
        isNew = false
      }),
    isTouched: () => touched,
    forget: () => void (touched = false),
  }
}
