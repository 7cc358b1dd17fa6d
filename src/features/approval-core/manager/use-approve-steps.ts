import { shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { FlowFormRecord, FlowStep } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { useFlowPreview } from '../apply/flow-preview'
import { chosenByApplicant, isKind, WAY_CHANGED } from '../flow/draft-flow'
import type { FormKind } from '../flow-submit-table'
import { isComplete } from './approve-steps'

/** The steps that a form will go through, with the members that the applicant has put there. */
export function useApproveSteps({ object_id, submit }: FormKind) {
  const steps = shallowRef<readonly FlowStep[]>([])
  const preview = useFlowPreview((found) => void (steps.value = found))
  let form: object | undefined
  const hasReaders = () => steps.value.some((step) => isKind(step, 3) && chosenByApplicant(step) && listOf(step.users).length > 0)
  /** Copies may go to nobody, but whoever was chosen for the former steps isn't left out unseen. */
  let hadReaders = false

  /** Why the steps can't go out. */
  async function refusal(): Promise<string | undefined> {
    await preview.settled()
    // Steps on their way are no empty flow: nobody would decide the record. Where the server refuses to name any, it decides itself.
    if (preview.state.value !== 'refused' && !(await preview.hasCome())) return '数据加载中，请稍后'
    return isComplete(steps.value) ? undefined : '请将流程填写完整'
  }

  return {
    steps,
    preview,
    /** The steps belong to this form alone: those for the last one go, with all members chosen there. */
    load(next: object | undefined): void {
      form = next
      hadReaders = !!next && (hadReaders || hasReaders())
      steps.value = []
      if (next) void preview.ask({ object_id, form_data: next })
      else preview.drop()
    },
    /** Files the form; nothing unless the server has taken it. Its answer may lack the record. */
    async submit(formNow: () => Promise<object | undefined>): Promise<Partial<FlowFormRecord> | undefined> {
      let asked: object | undefined
      let words: string | undefined
      // What is changed while the steps are still coming goes out too, with its own steps.
      do {
        asked = form
        words = await refusal()
      } while (form && form !== asked)
      const form_data = await formNow()
      // Another form has begun meanwhile: the steps are its own.
      if (form !== asked || !form_data) return undefined
      if (words) return void tell(words)
      const isCut = hadReaders && !hasReaders()
      hadReaders = false
      if (isCut) return void tell(WAY_CHANGED)
      const reply = await answeredOrTold(FlowFormApi[submit]({ context: { form_data, step_data: [...steps.value] } }))
      tell(describle(reply))
      return isOk(reply) ? (reply.context ?? {}) : undefined
    },
  }
}
