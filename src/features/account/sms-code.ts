import { ref } from 'vue'
import { AccountCommandClient } from '@/clients/dispatch/account'
import { type Answered, answered } from '@/clients/erp/request'
import { REFUSED, sameId } from '@/clients/reply'
import { within } from '@/shell/latest'
import { onHide, useLeaving, useTimers } from '@/shell/screen'
import { useSharedState } from '@/shell/shared-state'
import { answeredOrTold, tellMissing } from '@/shell/tell'
import { withWait } from '@/widgets/wait'

type Sent = Answered<Awaited<ReturnType<typeof AccountCommandClient.send_message>>>

/**
 * An SMS code, from its sending to its check. `take` tells the user how the sending went and gives the message's id, if there is a new one.
 * Answers that come when the user has gone elsewhere are dropped.
 */
export function useSmsCode(phone: string, take: (reply: Sent) => string | undefined) {
  const { after } = useTimers()
  const { stillHere } = useLeaving()
  const locked = ref(false)
  /**
   * The `msg_id` of each phone: nothing until the service has answered a sending, before that no code can be checked. Who comes back from
   * reading the SMS may find the page loaded anew: it goes on with that message.
   */
  const { sms } = useSharedState()
  let isSent = !!sms[phone]
  onHide(() => void delete sms[phone])
  /** How many SMS were asked for, and which of them the id belongs to: their answers may come in any order. */
  let [asked, named] = [0, 0]
  let sending = Promise.resolve()

  async function ask(): Promise<void> {
    const mine = ++asked
    const reply = await answered(AccountCommandClient.send_message({ phone }))
    if (!stillHere() || mine < named) return
    if (!reply) return tellMissing()
    const id = take(reply)
    if (id) named = mine
    sms[phone] = id ?? sms[phone] ?? ''
  }

  function lock(): void {
    locked.value = true
    after(1000, () => (locked.value = false))
  }

  return {
    /** Without success the boxes are shut for a second, then empty for the next try. */
    locked,
    lock,
    send(): void {
      if (!isSent) sending = ask()
      isSent = false
    },
    /** The service's answer, unless there is none or nobody waits for it. */
    async check(code: string) {
      // A phone may fill in the code before the service has said that it went out. That answer may also be lost.
      await withWait(within(5000, sending))
      if (!stillHere()) return undefined
      const msg_id = sms[phone]
      if (msg_id === undefined) {
        tellMissing()
        return void lock()
      }
      const reply = await withWait(answeredOrTold(AccountCommandClient.check_code_message({ code, msg_id })))
      if (!reply) lock()
      return reply && stillHere() ? reply : undefined
    },
  }
}

/** Why no SMS went out; nothing when it did. */
export function sendRefusal({ code, message }: { code: number | string; message: string }): string | undefined {
  if (sameId(code, 200)) return undefined
  return sameId(code, 50014) ? '短信推送余额不足，请联系管理人员！' : message || REFUSED
}
