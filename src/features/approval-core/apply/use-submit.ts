import { nextTick, type Ref, shallowRef } from 'vue'
import type { FlowFormRecord } from '@/clients/erp/types'
import { useTimers } from '@/shell/screen'
import { tell } from '@/shell/tell'
import type { Attachments } from '@/widgets/attachments'
import { WAY_CHANGED } from '../flow/draft-flow'
import type { FlowPreview } from './flow-preview'

/** Until it has come, nothing is sent. */
export const COMING = '数据加载中，请稍后'

interface Submit {
  form: object
  attachments: Attachments
  preview: FlowPreview
  /** It goes out without a way when the server refuses to name one. */
  mayLackFlow?: boolean
  /** Milliseconds between the tap and the submit. */
  wait?: number
  /** Another number once the screen has begun another form: a late answer is about the one that was sent. */
  begun: Readonly<Ref<number>>
  /** Another number once a newer way has come without somebody whom the user had chosen. */
  cuts(): number
  /** The form's own checks. */
  refuse?(): string | undefined | Promise<string | undefined>
  /** Sends the form as it is now; gives nothing unless the server has taken it. */
  send(): Promise<Partial<FlowFormRecord> | undefined>
  filed(record: Partial<FlowFormRecord>): void
}

/** From the tap on "提交" until the form is filed. */
export function useSubmit({ form, attachments, preview, mayLackFlow, wait, begun, cuts, refuse, send, filed }: Submit) {
  const { after } = useTimers()
  /** Until the answer, five seconds at most. */
  const showsubmit = shallowRef(false)
  const lacksFlow = () => !!preview.state.value && !(mayLackFlow && preview.state.value === 'refused')

  /**
   * Why the form can't go out; '' when the user knows. What they change while a length or the way is being asked for
   * is judged like the rest, so that what goes out fits together.
   */
  async function refusal(isFilled: () => Promise<boolean>): Promise<string | undefined> {
    let judged: string
    do {
      judged = JSON.stringify(form)
      const words = attachments.sending.length ? COMING : await refuse?.()
      if (words) return words
      await preview.hasCome()
      if (lacksFlow()) return preview.state.value === 'refused' ? '' : COMING
      await nextTick()
      if (!(await isFilled())) return ''
    } while (judged !== JSON.stringify(form) || lacksFlow() || attachments.sending.length)
    return undefined
  }

  async function run(isFilled: () => Promise<boolean>): Promise<void> {
    const sent = begun.value
    const cutBefore = cuts()
    let words = await refusal(isFilled)
    if (words === undefined && wait) {
      await new Promise((resolve) => setTimeout(resolve, wait))
      words = await refusal(isFilled)
    }
    // Whoever stood there at the tap isn't left out unseen.
    if (words === undefined && cuts() !== cutBefore) words = WAY_CHANGED
    if (words !== undefined) return tell(words)
    if (sent !== begun.value) return
    const record = await send()
    if (record && sent === begun.value) filed(record)
  }

  return {
    showsubmit,
    /** `isFilled` marks the required fields that are empty. */
    async submit(isFilled: () => Promise<boolean>): Promise<void> {
      showsubmit.value = true
      const stop = after(5000, () => void (showsubmit.value = false))
      // A field that is still open may change others when it is left.
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
      await run(isFilled).finally(stop)
      showsubmit.value = false
    },
  }
}
