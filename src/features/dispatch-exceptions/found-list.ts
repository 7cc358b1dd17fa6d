import type { CommandFailure, CommandReply } from '@/clients/dispatch/command'
import { describle, isOk } from '@/clients/reply'
import { answeredOrTold } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { type PagedList, usePagedList } from '@/widgets/lists'

/** The whole list of a command that tells in words whether it found it: its result may say 200 either way. */
export function useFoundList<Row>(
  ask: () => Promise<CommandReply<{ items: Row[] }> | CommandFailure>,
  emptyAtOnce = false,
): PagedList<Row> {
  const list = usePagedList<Row>({
    more: 'never',
    emptyAtOnce,
    async load() {
      const reply = await answeredOrTold(ask())
      if (reply?.content.describle === '查询成功') return { rows: listOf(reply.content.items) }
      // When there are none, it says so in other words.
      return isOk(reply) ? { rows: [] } : { refused: describle(reply) }
    },
    // Refused rows go; after a lost answer, which has no words, the earlier ones stay.
    onRefused: () => void (list.rows = []),
  })
  return list
}

/** For `PullScroll`: what it holds can be pulled, but nothing is asked for. */
export const STILL = { refresh() {}, down: { at: 90, rest: 50, text: ' ', ms: 500 } }
