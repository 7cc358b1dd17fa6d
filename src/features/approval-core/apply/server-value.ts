import { nextTick } from 'vue'
import { answered, type ErpReply } from '@/clients/erp/request'
import { complete, describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'

/**
 * A value that only the server can work out of the form: a length, hours, pay.
 * `question` gives nothing while the form isn't ready for it.
 */
export function useServerValue<Q, A>(question: () => Q | undefined, ask: (question: Q) => Promise<ErpReply<A>>, take: (answer: A) => void) {
  const newest = newestOnly()
  const newestSubmit = newestOnly()
  let isCurrent = true

  /** Why there is no value; nothing when it has come, or when a newer question was asked meanwhile. */
  async function run(): Promise<string | undefined> {
    const isNewest = newest()
    const asked = question()
    isCurrent = asked === undefined
    if (asked === undefined) return undefined
    const reply = complete(await answered(ask(asked)), ({ context }) =>
      typeof context === 'object' ? Object.keys(context as object)[0] : context,
    )
    if (!isNewest()) return undefined
    if (!isOk(reply)) return describle(reply) || '网络异常,请稍后重试'
    take(reply.context)
    isCurrent = true
    return undefined
  }

  /** The form begins anew: an answer that still comes is for an earlier one. */
  function drop(): void {
    newest()
    isCurrent = true
  }

  return {
    run,
    drop,
    /** A draft has brought its own value. One saved without has it asked for, as soon as the draft's applicant is known. */
    restored(value: unknown): void {
      drop()
      if (!Number(value)) void nextTick(run)
    },
    /** Whether the form holds the value of what it says now. A draft must not keep another. */
    isCurrent: () => isCurrent,
    /** Before a submit: the form never goes out with the value of an earlier question. */
    async ensureCurrent(): Promise<string | undefined> {
      const isNewest = newestSubmit()
      let refusal: string | undefined
      while (!isCurrent && !refusal) refusal = isNewest() ? await run() : '请勿连续操作,稍后重试'
      return refusal
    },
  }
}
