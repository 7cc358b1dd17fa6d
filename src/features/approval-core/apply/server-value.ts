import { nextTick } from 'vue'
import { answered, type ErpReply } from '@/clients/erp/request'
import { complete, describle, isOk } from '@/clients/reply'
import { within } from '@/shell/latest'

const LOST = '网络异常,请稍后重试'

/**
 * A value that only the server can work out of the form: a length, hours, pay.
 * `question` gives nothing while the form isn't ready for it.
 */
export function useServerValue<Q, A>(question: () => Q | undefined, ask: (question: Q) => Promise<ErpReply<A>>, take: (answer: A) => void) {
  /** The newest question, as text, until it is answered. */
  let open: string | undefined
  /** Tells a submit that waits: the value may come with an answer asked for before. */
  let tellSubmit = () => {}

  /** Why there is no value; nothing when it has come, or when the form has another question by then. */
  async function run(): Promise<string | undefined> {
    const asked = question()
    const own = JSON.stringify(asked)
    open = own
    if (asked === undefined) return undefined
    const reply = complete(await answered(ask(asked)), ({ context }) =>
      typeof context === 'object' ? Object.keys(context as object)[0] : context,
    )
    // Asked twice, the quicker answer counts.
    if (open !== own) return undefined
    if (!isOk(reply)) return describle(reply) || LOST
    take(reply.context)
    open = undefined
    tellSubmit()
    return undefined
  }

  async function untilCurrent(): Promise<string | undefined> {
    let refusal: string | undefined
    while (!isCurrent() && !refusal) refusal = await run()
    return refusal
  }

  /** The form begins anew: an answer that still comes is for an earlier one. */
  const drop = () => void (open = undefined)
  /** Whether the form holds the value of what it says now. */
  const isCurrent = () => open === undefined

  return {
    run,
    drop,
    /** The form as it goes out. A draft never keeps the value of an earlier question: `none` takes its place. */
    toSend: <F extends object>(as: 'flow' | 'draft' | 'submit', form: F, none: Partial<F>): F =>
      as === 'draft' && !isCurrent() ? { ...form, ...none } : form,
    /** A draft has brought its own value. One saved without has it asked for, as soon as the draft's applicant is known. */
    restored(value: unknown): void {
      drop()
      if (!Number(value)) void nextTick(run)
    },
    /** Before a submit: the form never goes out with the value of an earlier question. Ten seconds without a word are enough. */
    async ensureCurrent(): Promise<string | undefined> {
      const came = new Promise<undefined>((resolve) => void (tellSubmit = () => resolve(undefined)))
      const refusal = await within(10_000, Promise.race([untilCurrent(), came]))
      return refusal ?? (isCurrent() ? undefined : LOST)
    },
  }
}
