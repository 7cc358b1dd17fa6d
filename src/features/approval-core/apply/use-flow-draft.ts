import { shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { FlowFormRecord, FlowStepUser, Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { untilItComes } from '@/shell/missing'
import { askedBeforeAgain } from '@/shell/sent-again'
import { answeredOrTold, tell } from '@/shell/tell'
import { choose, type FlowDraft, isComplete, placeIn, renewedFlow, WAY_CHANGED, withoutMember } from '../flow/draft-flow'
import { type Attached, submitBody } from '../flow/submit-body'
import type { FormKind } from '../flow-submit-table'
import { personTreeCame } from '../people/person-tree'
import { usePersonPicker } from '../people/pick-persons'
import { useFlowPreview } from './flow-preview'

/** Milliseconds after a submit, and after a draft, in which neither goes out. */
const SUBMIT_PAUSE = 5000
const DRAFT_PAUSE = 4000

/** The way that a form will go, as the server sees it for the form's data, and the two ways to send both. */
export function useFlowDraft(kind: FormKind, mayLackFlow?: boolean) {
  const flow = shallowRef<FlowDraft>([])
  const pickPersons = usePersonPicker()
  untilItComes(personTreeCame)
  /** As it stood when a way was last asked for that leaves chosen persons behind. */
  let asked: FlowDraft = []
  const countChosen = (way = flow.value) => way.reduce((count, { chosen = [] }) => count + chosen.length, 0)
  /** Steps that went with a smaller amount, perhaps a half-typed one: a larger one brings them back with those chosen there. */
  let gone: FlowDraft = []
  const preview = useFlowPreview((steps) => {
    const toStay = countChosen(flow.value.filter((one) => !asked.includes(one)))
    const former = [...flow.value, ...gone]
    flow.value = renewedFlow(steps, former, asked)
    gone = former.filter((one, at) => one.chosen?.length && placeIn(flow.value, former, at) < 0)
    // The way may lie out of sight.
    if (countChosen() < toStay) tell(WAY_CHANGED)
  }, mayLackFlow)

  let closedUntil = 0
  /** Beside each other a submit and a draft would leave a filed form as a draft. */
  let isSending = false
  function mayStart(pause: number): boolean {
    const now = Date.now()
    const isOpen = !isSending && now >= closedUntil
    if (isOpen) closedUntil = now + pause
    else tell('请勿连续操作,稍后重试')
    return isOpen
  }
  function send<Reply extends object>(call: Promise<Reply>) {
    isSending = true
    return answeredOrTold(call).finally(() => void (isSending = false))
  }
  const sendAgain = askedBeforeAgain()

  return {
    flow,
    preview,
    pickPersons,
    /** How many persons the user has put on the way. */
    countChosen: () => countChosen(),
    /**
     * Asks for the way anew; persons chosen for the old one are gone with it, unless it `keepsChosen` where their step is still
     * there. `dataNow`: the form's data, if any, also when it is asked again.
     */
    reload(form: object, dataNow: () => object | null, keepsChosen: boolean): Promise<void> {
      if (!keepsChosen) [asked, gone] = [flow.value, []]
      const question = {
        user_id: (form as Record<string, Id>)[kind.applicant] || undefined,
        object_id: kind.object_id,
        get form_data() {
          return dataNow()
        },
      }
      return preview.ask(question, keepsChosen)
    },

    /** There is no way to go: the form is filed without approval. */
    clear(): void {
      preview.drop()
      flow.value = []
    },

    add(index: number): void {
      const then = flow.value
      const take = (picked: Parameters<typeof choose>[2]) =>
        void (flow.value = choose(flow.value, placeIn(flow.value, then, index), picked))
      if (then[index]) pickPersons(then[index].chosen ?? [], take)
    },
    remove: (index: number, member: FlowStepUser) => void (flow.value = withoutMember(flow.value, index, member)),

    maySubmit: () => mayStart(SUBMIT_PAUSE),
    /**
     * Files the form as it is now, `about` that subject. Gives the record, of which the answer may lack anything, null when the
     * form wasn't filed, and nothing while nobody knows: the answer got lost, now or the last time.
     */
    async submit(form: object, attached: Attached, draft_id: Id | null, about?: Id): Promise<Partial<FlowFormRecord> | null | undefined> {
      if (!isComplete(flow.value)) {
        tell('请将流程填写完整')
        return null
      }
      const file = () => send(FlowFormApi[kind.submit](submitBody(kind, form, flow.value, attached, draft_id, 'submit')))
      const reply = await sendAgain(file, about)
      tell(describle(reply))
      if (!reply) return undefined
      return isOk(reply) ? (reply.context ?? {}) : null
    },

    /** Keeps the form as the user's draft, complete or not. Says whether it is stored; nothing when the answer got lost. */
    async saveDraft(form: object, attached: Attached, draft_id: Id | null): Promise<boolean | undefined> {
      if (!kind.draft || !mayStart(DRAFT_PAUSE)) return false
      const reply = await send(FlowFormApi[kind.draft](submitBody(kind, form, flow.value, attached, draft_id, 'draft')))
      if (isOk(reply)) tell('已保存为草稿')
      else tell(describle(reply), 2000)
      return reply && isOk(reply)
    },
  }
}
