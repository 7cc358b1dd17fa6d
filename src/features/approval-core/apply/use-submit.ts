import { nextTick, type Ref, shallowRef } from 'vue'
import type { FlowFormRecord } from '@/clients/erp/types'
import { newestOnly } from '@/shell/latest'
import { tell } from '@/shell/tell'
import type { Attachments } from '@/widgets/attachments'
import { WAY_CHANGED } from '../flow/draft-flow'
import type { ApplyLayout } from './apply-form'
import { COMING } from './flow-preview'
import type { useFlowDraft } from './use-flow-draft'

interface Submit {
  form: object
  layout: ApplyLayout
  attachments: Attachments
  flow: ReturnType<typeof useFlowDraft>
  /** Another number once the screen has begun another form: a late answer is about the one that was sent. */
  begun: Readonly<Ref<number>>
  /** The form's own checks. */
  refuse(): Promise<string | undefined>
  /** Settles when the form can name its draft, or has waited long enough for that. */
  draftKnown(): Promise<unknown>
  /** Sends the form as it is now; gives null when it wasn't filed, and nothing while nobody knows. */
  send(): Promise<Partial<FlowFormRecord> | null | undefined>
  /** How it ended, while the form is still on the screen. */
  ended(record: Partial<FlowFormRecord> | null): void
}

const pause = (ms = 0) => new Promise((resolve) => setTimeout(resolve, ms))

/** From the tap on "提交" until the form is filed. */
export function useSubmit({ form, layout, attachments, flow, begun, refuse, draftKnown, send, ended }: Submit) {
  const newest = newestOnly()
  /** Until the answer, five seconds at most. */
  const showsubmit = shallowRef(false)
  const { preview } = flow

  /**
   * Why the form can't go out; '' when the user knows. What they change while something is still being asked for is judged
   * like the rest, so that what goes out fits together.
   */
  async function refusal(isFilled: () => Promise<boolean>, isOver: () => boolean): Promise<string | undefined> {
    const chosen = flow.countChosen()
    let judged: string
    let paused: Promise<unknown> | undefined
    do {
      judged = JSON.stringify(form)
      const words = attachments.sending.length ? COMING : (await refuse()) || (await preview.wait())
      if (words !== undefined) return words
      paused ??= pause(layout.submitAfter)
      await paused
      // Last, since a draft may have been stored meanwhile.
      await draftKnown()
      await nextTick()
      if (isOver() || !(await isFilled())) return ''
    } while (judged !== JSON.stringify(form) || preview.missing() !== undefined || attachments.sending.length)
    // Whoever stood there at the tap isn't left out unseen.
    return flow.countChosen() < chosen ? WAY_CHANGED : undefined
  }

  async function run(isFilled: () => Promise<boolean>, isNewest: () => boolean): Promise<void> {
    const sent = begun.value
    /** Another tap has taken the place of this one, or another form that of the one on the screen. */
    const isOver = () => !isNewest() || sent !== begun.value
    const words = await refusal(isFilled, isOver)
    if (isOver()) return
    if (words !== undefined) return tell(words)
    if (!flow.maySubmit()) return
    const record = await send()
    // One that may have been filed stays as it was sent, until the user has looked for it.
    if (record !== undefined && sent === begun.value) ended(record)
  }

  return {
    showsubmit,
    /** `isFilled` marks the required fields that are empty. */
    async submit(isFilled: () => Promise<boolean>): Promise<void> {
      const isNewest = newest()
      const free = () => void (isNewest() && (showsubmit.value = false))
      showsubmit.value = true
      setTimeout(free, 5000)
      // A field that is still open may change others when it is left.
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
      await run(isFilled, isNewest).finally(free)
    },
  }
}
