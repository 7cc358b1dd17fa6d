import type { Id } from '@/clients/erp/types'
import { isOk } from '@/clients/reply'
import { tell } from './tell'

/** The records that hold the same as what was sent, or why nobody knows. */
type Found = { rows: readonly { i_id: Id }[] } | { refused: string }

/** What this page has stored for certain, as it was sent, by the question that finds it. */
const certain = new WeakMap<object, string[]>()

/** Stores a new record once: one whose answer got lost may be stored all the same. The next save looks for it, and corrects it. */
export function storedOnce<Sent>(find: (sent: Sent) => Promise<Found>) {
  const heard = certain.get(find) ?? []
  certain.set(find, heard)
  let unanswered: { sent: Sent } | undefined
  let own: Id | undefined

  /** `send` gets the id of the record to correct, if it is there. Nothing comes back where no answer came, and the user knows. */
  return async <Reply extends object>(sent: Sent, send: (own?: Id) => Promise<Reply | undefined>): Promise<Reply | undefined> => {
    if (unanswered && own === undefined) {
      const lost = JSON.stringify(unanswered.sent)
      const found = await find(unanswered.sent)
      if ('refused' in found) return void tell(found.refused, 1500, 'fail')
      // The same may have happened twice on one day: the record of the first time is none that got lost.
      if (found.rows.length > heard.filter((text) => text === lost).length) own = found.rows[0]?.i_id
    }
    unanswered = { sent }
    const reply = await send(own)
    if (reply) unanswered = undefined
    if (isOk(reply)) heard.push(JSON.stringify(sent))
    return reply
  }
}
