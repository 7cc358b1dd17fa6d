import type { Ref } from 'vue'
import { answered, atMost } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { isOk, sameId } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { answeredOrTold } from '@/shell/tell'
import { withWait } from '@/widgets/wait'
import type { Draft, DraftRules } from './apply-form'

/**
 * The draft that the user has saved, and whether it goes out with the form: ../README.md has the four cases.
 * `begun` counts the forms of the screen; `show` puts the draft into the one that stands there, where `mayShow` allows it.
 */
export function useSavedDraft(
  rules: DraftRules | undefined,
  begun: Readonly<Ref<number>>,
  mayShow: () => boolean,
  show: (draft: Draft) => void,
) {
  /** The draft on the server, as far as it is known; null when there is none. */
  let saved: Id | null = null
  /** The form that holds it. Beside any other one it is set aside. */
  let holder: number | undefined
  const isHeld = () => holder === begun.value
  /** Not yet known: what the service still has to say about it. */
  let open: { take(draft: Draft | null): void } | undefined
  /** Under whose name it is asked for. */
  let owner: Id = ''

  /** Asks for what is still open; false when nothing has answered. */
  async function ask(wait: typeof answered = answered): Promise<boolean> {
    const question = open
    const call = question && rules?.read({ user_id: owner })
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
    lookUp(user_id: Id): Promise<unknown> {
      saved = null
      holder = undefined
      owner = user_id
      open = {
        take(draft) {
          saved = draft?.id ?? null
          if (!draft || !mayShow()) return
          holder = begun.value
          show(draft)
        },
      }
      return ask()
    },

    /** Before a submit: a draft that the form can't name would stay, and could be filed once more. */
    async known(): Promise<void> {
      if (isHeld() && open) await ask((call) => answered(atMost(5000, call)))
    },
    /** The draft that a submit uses up, null when there is none. */
    idToSubmit: () => (isHeld() ? saved : null),
    /** A form has gone out, and this draft with it. */
    usedUp(id: Id | null): void {
      if (id === saved) saved = null
      // An answer still on its way doesn't fill the next form; a save asks for it again.
      open &&= { ...open }
    },
    /** The same, but the answer got lost. Were the form filed, a save under this id would make a draft of it again. */
    maybeUsedUp(id: Id | null): void {
      if (!id || id !== saved) return
      open = {
        take(draft) {
          if (!sameId(draft?.id, id)) saved = null
        },
      }
    },

    /** The draft whose place a save takes, null when there is none; nothing when the form mustn't be saved. */
    async idToSave(): Promise<Id | null | undefined> {
      if (open && !(await withWait(ask(answeredOrTold)))) return undefined
      if (isHeld() || saved === null) return saved
      return (await confirmed({ message: '已有保存的草稿，是否覆盖？' })) ? saved : undefined
    },
    /**
     * This form has just been saved: only the draft's id is news, for the next save and the submit.
     * Asked for another person's draft, the service may give one that they have saved themselves: `isSaved` tells.
     */
    noteSaved(form: number, id: Id | null, user_id: Id, isSaved: (draft: Draft) => boolean): void {
      saved = id
      holder = form
      owner = user_id
      open = {
        take(draft) {
          if (draft && isSaved(draft)) saved = draft.id ?? saved
        },
      }
      void ask()
    },
  }
}
