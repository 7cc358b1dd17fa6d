import { answered, atMost } from '@/clients/erp/request'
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
  /** The draft on the server goes out with the form that holds it; beside another one it stays as it is. */
  let saved: Id | null = null
  let isHeld = false
  /** Asks for the draft and says whether anything has answered; nothing once the draft is known. */
  let ask: ((wait?: typeof answered) => Promise<boolean>) | undefined

  function look(user_id: Id, take: (draft: Draft | null) => void): Promise<unknown> {
    ask = async (wait = answered) => {
      const isNewest = newest()
      const call = rules?.read({ user_id })
      const reply = call && (await wait(call))
      if (isNewest() && (!call || isOk(reply))) ask = undefined
      if (isNewest() && isOk(reply)) take(reply.context)
      return !call || !!reply
    }
    return ask()
  }

  return {
    held: () => (isHeld ? saved : null),
    lookUp(user_id: Id): Promise<unknown> {
      saved = null
      isHeld = false
      return look(user_id, (draft) => {
        saved = draft?.id ?? null
        isHeld = !!draft && mayShow()
        if (draft && isHeld) show(draft)
      })
    },
    /** The form has gone out, and its draft with it; a draft that still comes, or that it never held, is asked about before a save. */
    formGone(): void {
      newest()
      if (!isHeld) return
      saved = null
      isHeld = false
      ask = undefined
    },
    /** The form was emptied for another one. */
    setAside: () => void (isHeld = false),
    /** Before the form goes out: a draft that it can't name would stay, and could be filed once more. */
    async known(): Promise<void> {
      if (isHeld && ask) await ask((call) => answered(atMost(5000, call)))
    },
    /** The id with which a save takes the place of the saved draft, null when there is none; nothing when it mustn't be saved. */
    async idToSave(): Promise<Id | null | undefined> {
      if (ask && !(await withWait(ask(answeredOrTold)))) return undefined
      if (isHeld || saved === null) return saved
      return (await confirmed({ message: '已有保存的草稿，是否覆盖？' })) ? saved : undefined
    },
    /**
     * What was on the screen has just been saved: only its id is news, for the next save and the submit.
     * Asked for another person's draft, the service may give one that they have saved themselves: `isSaved` tells.
     */
    async noteSaved(id: Id | null, user_id: Id, isSaved: (draft: Draft) => boolean): Promise<void> {
      saved = id
      isHeld = true
      await look(user_id, (draft) => {
        if (draft && isSaved(draft)) saved = draft.id ?? saved
      })
    },
  }
}
