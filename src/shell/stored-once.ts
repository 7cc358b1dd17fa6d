import type { Id } from '@/clients/erp/types'
import { agreesToSendAgain } from './sent-again'
import { tell } from './tell'

/** The records that hold the same as what was sent, or why nobody knows. */
type Found = { rows: readonly { i_id: Id }[] } | { refused: string }

/** Stores a new record once: one whose answer got lost may be stored all the same. The next save looks for it, and corrects it. */
export function storedOnce<Sent>(find: (sent: Sent) => Promise<Found>) {
  /** The same may have happened twice on one day: a record that was there `before` is none that got lost. Undefined where no list came. */
  let unanswered: { sent: Sent; before: readonly Id[] | undefined } | undefined
  let own: Id | undefined

  /** `send` gets the id of the record to correct, if it is there. Nothing comes back where no answer came, and the user knows. */
  return async <Reply extends object>(sent: Sent, send: (own?: Id) => Promise<Reply | undefined>): Promise<Reply | undefined> => {
    if (unanswered && own === undefined) {
      const { before } = unanswered
      const found = await find(unanswered.sent)
      if ('refused' in found) return void tell(found.refused, 1500, 'fail')
      const same = found.rows.find(({ i_id }) => !before?.includes(i_id))
      if (before) own = same?.i_id
      else if (same && !(await agreesToSendAgain())) return undefined
    }
    if (own === undefined) {
      // A list that doesn't come keeps no record back.
      const found = await find(sent)
      unanswered = { sent, before: 'rows' in found ? found.rows.map(({ i_id }) => i_id) : undefined }
    }
    const reply = await send(own)
    if (reply) unanswered = undefined
    return reply
  }
}
