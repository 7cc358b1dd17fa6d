import { type Ref, watch } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { isOk } from '@/clients/reply'
import type { Applicant } from '@/features/approval-core/apply/apply-form'
import { within } from '@/shell/latest'

/** The post in the union of whoever the form is for; '' for somebody without one, or when the service doesn't say. */
export function useUnionPost(post: Ref<string>, applicant: Readonly<Applicant>) {
  let askedFor: Id = ''
  let answer: Promise<unknown> = Promise.resolve()
  let isLost = false

  /** A form waits for it no longer than 5 s; what comes later still counts. */
  function load(user_id: Id): void {
    isLost = true
    const call = answered(FlowFormApi['ErpTradeMainManage/GetCode']({ user_id })).then((reply) => {
      if (!reply || user_id !== askedFor) return
      isLost = false
      post.value = (isOk(reply) && reply.context) || ''
    })
    answer = within(5000, call)
  }
  function ask(): void {
    askedFor = applicant.id
    post.value = ''
    load(askedFor)
  }
  // The user, a draft's person, another one who was chosen.
  watch(
    () => applicant.id,
    (id) => id !== askedFor && ask(),
  )

  return {
    ask,
    /** A form never goes out with another person's post. One that hasn't come is asked for once more. */
    async hasCome(): Promise<undefined> {
      await answer
      if (!isLost) return
      load(askedFor)
      await answer
    },
  }
}
