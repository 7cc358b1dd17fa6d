import { type DialogOptions, showDialog, showToast } from 'vant'
import { type Answered, answered, atMost, ErpFailure, toldFailures } from '@/clients/erp/request'
import { holdNextTap } from './quick-taps'

/** Says something for a moment; without words it says nothing. */
export function tell(message: string, duration = 1500, icon?: 'success' | 'fail' | 'warning'): void {
  if (message) showToast({ message, duration, icon })
}

/** Says why something that is wanted hasn't come: the server's words, or that none have come either. */
export function tellMissing(words = ''): void {
  toldFailures.count++
  tell(words || '网络异常,请稍后重试', 1500, 'fail')
}

/** Says something that the user has to close, and waits for it; without words it doesn't open, and what follows does so at once. */
export async function alerted(message: string, options?: DialogOptions): Promise<void> {
  if (!message) return
  holdNextTap()
  await showDialog({ message, ...options })
}

/**
 * The reply to what the user waits for, of any service. When none comes within `limit` milliseconds the user hears of it here,
 * unless they were told why: `const reply = await answeredOrTold(call); if (!isOk(reply)) return tell(describle(reply))`
 */
export async function answeredOrTold<Reply extends object>(call: Promise<Reply>, limit = 30_000): Promise<Answered<Reply> | undefined> {
  let failure: ErpFailure | undefined
  const waiting = atMost(limit, call).catch((error) => {
    if (error instanceof ErpFailure) failure = error
    throw error
  })
  const reply = await answered(waiting)
  if (!reply && !failure?.told) tellMissing(failure?.text)
  return reply
}
