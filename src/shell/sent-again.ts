import { confirmed } from './confirm'

const SUBMITTED = '上次提交没有收到结果，可能已经成功。请先查看记录，确定要再次提交吗？'
/** For what a driver gets to read. */
export const MESSAGE_SENT = '上次发送没有收到结果，司机可能已经收到。确定要再次发送吗？'

/**
 * For what writes something new: one whose answer got lost may be stored all the same, so it goes out again only when the user says so.
 * `const sendAgain = askedBeforeAgain(); const reply = await sendAgain(() => answeredOrTold(call()))`
 * `about` tells several things of one screen apart; false is a correction, which may arrive twice and goes out unasked.
 */
export function askedBeforeAgain(message = SUBMITTED) {
  const lost = new Set<unknown>()
  return async <Reply>(send: () => Promise<Reply | undefined>, about: unknown = true): Promise<Reply | undefined> => {
    if (lost.has(about) && !(await confirmed({ title: '温馨提示', message }))) return undefined
    // Until its answer comes it may have arrived as well.
    if (about !== false) lost.add(about)
    const reply = await send()
    if (reply) lost.delete(about)
    return reply
  }
}
