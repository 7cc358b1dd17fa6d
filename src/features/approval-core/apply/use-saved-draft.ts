import { answered, atMost } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { isOk } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { answeredOrTold } from '@/shell/tell'
import { withWait } from '@/widgets/wait'
import type { Draft, DraftRules } from './apply-form'

/**
 * The draft that the user has saved. `show` puts it into the form, unless it comes when they have begun another one:
 * then it stays as it is until they decide to replace it.
 */
export function useSavedDraft(rules: DraftRules | undefined, mayShow: () => boolean, show: (draft: Draft) => void) {
  /** The draft on the server, as far as it is known. */
  let saved: Id | null = null
  /** The form holds it: they go out together. Beside another form it stays as it is. */
  let isHeld = false
  /** What the service still has to say about it. */
  let open: { user_id: Id; take(draft: Draft | null): void } | undefined

  /** Asks for what is still open; false when nothing has answered. */
  async function ask(wait: typeof answered = answered): Promise<boolean> {
    const question = open
    const call = question && rules?.read({ user_id: question.user_id })
    const reply = call && (await wait(call))
    // An earlier answer may have been quicker.
    if (!question || question !== open) return true
    if (call && !isOk(reply)) return !!reply
    open = undefined
    question.take(isOk(reply) ? reply.context : null)
    return true
  }

  return {
    ask,
    isKnown: () => !open,
    /** The draft that goes out with the form. */
    held: () => (isHeld ? saved : null),
    lookUp(user_id: Id): Promise<unknown> {
      saved = null
      isHeld = false
      open = {
        user_id,
        take(draft) {
          saved = draft?.id ?? null
          isHeld = !!draft && mayShow()
          if (draft && isHeld) show(draft)
        },
      }
      return ask()
    },
    /** The form was emptied for another one: its draft stays, and is asked about before a save. */
    setAside: () => void (isHeld = false),
    /** A form has gone out, and this draft with it; null when it had none. */
    usedUp(id: Id | null): void {
      if (id === saved) {
        saved = null
        isHeld = false
      }
      // An answer still on its way doesn't fill the next form; a save asks for it again.
      open &&= { ...open }
    },
    /** Before the form goes out: a draft that it can't name would stay, and could be filed once more. */
    async known(): Promise<void> {
      if (isHeld && open) await ask((call) => answered(atMost(5000, call)))
    },
    /** The id with which a save takes the place of the saved draft, null when there is none; nothing when it mustn't be saved. */
    async idToSave(): Promise<Id | null | undefined> {
      if (open && !(await withWait(ask(answeredOrTold)))) return undefined
      if (isHeld || saved === null) return saved
      return (await confirmed({ message: '已有保存的草稿，是否覆盖？' })) ? saved : undefined
    },
    /**
     * What was on the screen has just been saved: only its id is news, for the next save and the submit.
     * Asked for another person's draft, the service may give one that they have saved themselves: `isSaved` tells.
     */
    noteSaved(id: Id | null, user_id: Id, isSaved: (draft: Draft) => boolean): void {
      saved = id
      isHeld = true
      open = {
        user_id,
        take(draft) {
          if (draft && isSaved(draft)) saved = draft.id ?? saved
        },
      }
      void ask()
    },
  }
}
