import { answered } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { isOk } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { newestOnly } from '@/shell/latest'
import { answeredOrTold } from '@/shell/tell'
import { withWait } from '@/widgets/wait'
import type { Draft, DraftRules } from './apply-form'

/**
 * The draft that the user has saved. `show` puts it into the form, unless it comes when they have begun another one:
 * then it stays as it is until they decide to replace it.
 */
export function useSavedDraft(rules: DraftRules | undefined, mayShow: () => boolean, show: (draft: Draft) => void) {
  const newest = newestOnly()
  /** The draft that the form holds goes out with its id, one that only lies on the server without. */
  let held: Id | null = null
  let other: Id | null = null
  /** Whose draft is still to be answered for. */
  let unanswered: Id | undefined

  /** Whether there was an answer. */
  async function lookUp(user_id: Id, wait: typeof answered = answered): Promise<boolean> {
    const isNewest = newest()
    const call = rules?.read({ user_id })
    unanswered = call && user_id
    held = other = null
    const reply = call && (await wait(call))
    if (!isNewest() || !isOk(reply)) return !call || !!reply
    unanswered = undefined
    const draft = reply.context
    if (draft && mayShow()) {
      held = draft.id
      show(draft)
    } else other = draft?.id ?? null
    return true
  }

  return {
    held: () => held,
    lookUp,
    /** The form has gone out, and its draft with it; a draft that still comes, or that it never held, is asked about before a save. */
    formGone(): void {
      newest()
      held = null
    },
    /** The id with which a save takes the place of the saved draft, null when there is none; nothing when it mustn't be saved. */
    async idToSave(): Promise<Id | null | undefined> {
      if (unanswered !== undefined && !(await withWait(lookUp(unanswered, answeredOrTold)))) return undefined
      if (other === null) return held
      return (await confirmed({ message: '已有保存的草稿，是否覆盖？' })) ? other : undefined
    },
    /**
     * What was on the screen has just been saved: only its id is news, for the next save and the submit.
     * Asked for another person's draft, the service may give one that they have saved themselves: `isSaved` tells.
     */
    async noteSaved(id: Id | null, user_id: Id, isSaved: (draft: Draft) => boolean): Promise<void> {
      const isNewest = newest()
      held = id
      other = null
      unanswered = undefined
      const call = rules?.read({ user_id })
      const reply = call && (await answered(call))
      if (isNewest() && isOk(reply) && reply.context && isSaved(reply.context)) held = reply.context.id ?? held
    },
  }
}
