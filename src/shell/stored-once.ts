import type { Id } from '@/clients/erp/types'
import { tell } from './tell'

/** The records that hold the same as what is sent, or why nobody knows. */
type Likes = { rows: readonly { i_id: Id }[] } | { refused: string }

/**
 * Stores a new record, also when an answer gets lost: it may be stored all the same, and then the next save corrects it.
 * What was there before is another one, be it the same in every word: so `findLikes` is asked before anything new is sent.
 */
export function storedOnce<Sent>(findLikes: (sent: Sent) => Promise<Likes>) {
  let unanswered: { sent: Sent; others: readonly Id[] } | undefined
  let own: Id | undefined
  async function idsLike(sent: Sent): Promise<readonly Id[] | undefined> {
    const found = await findLikes(sent)
    if ('rows' in found) return found.rows.map(({ i_id }) => i_id)
    return void tell(found.refused, 1500, 'fail')
  }

  /** `send` gets the id of the record to correct, if it is there. Nothing comes back where no answer came, and the user knows. */
  return async <Reply extends object>(sent: Sent, send: (own?: Id) => Promise<Reply | undefined>): Promise<Reply | undefined> => {
    if (unanswered) {
      const { others } = unanswered
      const ids = await idsLike(unanswered.sent)
      if (!ids) return undefined
      own = ids.find((id) => !others.includes(id))
    }
    unanswered = undefined
    if (own === undefined) {
      const others = await idsLike(sent)
      if (!others) return undefined
      unanswered = { sent, others }
    }
    const reply = await send(own)
    if (reply) unanswered = undefined
    return reply
  }
}
