import { type Ref, watch } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered, atMost } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { isOk } from '@/clients/reply'
import type { Applicant } from '@/features/approval-core/apply/apply-form'
import { newestOnly } from '@/shell/latest'

/** The post in the union of whoever the form is for; '' for somebody without one, or when the service doesn't say. */
export function useUnionPost(post: Ref<string>, applicant: Readonly<Applicant>) {
  const newest = newestOnly()
  let askedFor: Id = ''
  let answer = Promise.resolve()
  let isLost = false

  async function load(user_id: Id) {
    const isNewest = newest()
    const reply = await answered(atMost(5000, FlowFormApi['ErpTradeMainManage/GetCode']({ user_id })))
    if (!isNewest()) return
    isLost = !reply
    post.value = (isOk(reply) && reply.context) || ''
  }
  function ask(): void {
    askedFor = applicant.id
    post.value = ''
    answer = load(askedFor)
  }
  // The user, a draft's person, another one who was chosen.
  watch(
    () => applicant.id,
    (id) => id !== askedFor && ask(),
  )

  return {
    ask,
    /** A form never goes out with another person's post. One that got lost is asked for once more. */
    async hasCome(): Promise<undefined> {
      await answer
      if (isLost) await load(askedFor)
    },
  }
}
