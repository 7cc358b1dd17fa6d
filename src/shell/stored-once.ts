import type { Id } from '@/clients/erp/types'
import { tell } from './tell'

/** The records that hold the same as what was sent, or why nobody knows. */
type Found = { rows: readonly { i_id: Id }[] } | { refused: string }

/** Stores a new record once: one whose answer got lost may be stored all the same. The next save looks for it, and corrects it. */
export function storedOnce<Sent>(find: (sent: Sent) => Promise<Found>) {
  /** The same may have happened twice on one day: a record that was there `before` is none that got lost. */
  let unanswered: { sent: Sent; before: readonly Id[] } | undefined
  let own: Id | undefined

  /** `send` gets the id of the record to correct, if it is there. Nothing comes back where no answer came, and the user knows. */
  return async <Reply extends object>(sent: Sent, send: (own?: Id) => Promise<Reply | undefined>): Promise<Reply | undefined> => {
    if (unanswered && own === undefined) {
      const { before } = unanswered
      const found = await find(unanswered.sent)
      if ('refused' in found) return void tell(found.refused, 1500, 'fail')
      own = found.rows.find(({ i_id }) => !before.includes(i_id))?.i_id
    }
    if (own === undefined) {
      const found = await find(sent)
      // Without a connection the record wouldn't arrive either. A refused list keeps none back.
      if ('refused' in found && !found.refused) return undefined
      unanswered = { sent, before: 'rows' in found ? found.rows.map(({ i_id }) => i_id) : [] }
    }
    const reply = await send(own)
    if (reply) unanswered = undefined
    return reply
  }
}
