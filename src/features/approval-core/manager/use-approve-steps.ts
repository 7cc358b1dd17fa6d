import { shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { FlowFormRecord, FlowStep } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { tellStore } from '@/shell/screen'
import { askedBeforeAgain } from '@/shell/sent-again'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { useFlowPreview } from '../apply/flow-preview'
import { chosenByApplicant, WAY_CHANGED } from '../flow/draft-flow'
import type { FormKind } from '../flow-submit-table'
import { isComplete } from './approve-steps'

/** The steps that a form will go through, with the members that the applicant has put there. */
export function useApproveSteps({ object_id, submit }: FormKind) {
  const steps = shallowRef<readonly FlowStep[]>([])
  const preview = useFlowPreview((found) => void (steps.value = found), true)
  let form: object | undefined
  /** How many persons stand where the applicant chooses them. */
  const countChosen = () => steps.value.filter(chosenByApplicant).reduce((count, { users }) => count + listOf(users).length, 0)
  /** As many stood there before the steps came anew: nobody is left out unseen. */
  let before = 0
  const sendAgain = askedBeforeAgain()

  return {
    steps,
    preview,
    /** The steps belong to this form alone: those for the last one go, with all members chosen there. */
    load(next: object | undefined): void {
      form = next
      before = next ? Math.max(before, countChosen()) : 0
      steps.value = []
      if (next) void preview.ask({ object_id, form_data: next })
      else preview.drop()
    },
    /** Files what `formNow` gives, if anything; nothing unless the server has taken it. Its answer may lack the record. */
    async submit(formNow: () => Promise<object | undefined>): Promise<Partial<FlowFormRecord> | undefined> {
      let asked: object | undefined
      let form_data: object | undefined
      // What is changed while the steps are still coming goes out too, with its own steps.
      do {
        asked = form
        await preview.wait()
        form_data = await formNow()
        if (!form_data) return undefined
      } while (form !== asked)
      // Steps on their way are no empty flow: nobody would decide the record.
      const missing = preview.missing() ?? (isComplete(steps.value) ? '' : '请将流程填写完整')
      if (missing) return void tell(missing)
      const isCut = countChosen() < before
      before = 0
      if (isCut) return void tell(WAY_CHANGED)
      const file = () => answeredOrTold(FlowFormApi[submit]({ context: { form_data, step_data: [...steps.value] } }))
      const reply = await sendAgain(file)
      if (!reply || isOk(reply)) tellStore()
      tell(describle(reply))
      return isOk(reply) ? (reply.context ?? {}) : undefined
    },
  }
}
