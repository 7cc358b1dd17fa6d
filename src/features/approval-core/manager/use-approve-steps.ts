import { shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { FlowFormRecord, FlowStep } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { answeredOrTold, tell } from '@/shell/tell'
import { useFlowPreview } from '../apply/flow-preview'
import type { FormKind } from '../flow-submit-table'
import { isComplete } from './approve-steps'

/** The steps that a form will go through, with the members that the applicant has put there. */
export function useApproveSteps({ object_id, submit }: FormKind) {
  const steps = shallowRef<readonly FlowStep[]>([])
  const preview = useFlowPreview((found) => void (steps.value = found))
  let form: object | undefined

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
      steps.value = []
      if (next) void preview.ask({ object_id, form_data: next })
      else preview.drop()
    },
    /** Files the form; nothing unless the server has taken it. Its answer may lack the record. */
    async submit(form_data: object): Promise<Partial<FlowFormRecord> | undefined> {
      const asked = form
      const words = await refusal()
      // Another form has begun meanwhile: the steps are its own.
      if (form !== asked) return undefined
      if (words) return void tell(words)
      const reply = await answeredOrTold(FlowFormApi[submit]({ context: { form_data, step_data: [...steps.value] } }))
      tell(describle(reply))
      return isOk(reply) ? (reply.context ?? {}) : undefined
    },
  }
}
