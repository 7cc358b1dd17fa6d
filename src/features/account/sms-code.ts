import { ref } from 'vue'
import { AccountCommandClient } from '@/clients/dispatch/account'
import { REFUSED, sameId } from '@/clients/reply'
import { useLeaving, useTimers } from '@/shell/screen'
import { withWait } from '@/widgets/wait'

type Sent = Awaited<ReturnType<typeof AccountCommandClient.send_message>>

/**
 * An SMS code, from its sending to its check. `take` tells the user how the sending went and gives the message's id, if there is a new one.
 * Answers that come when the user has gone elsewhere are dropped.
 */
export function useSmsCode(phone: string, take: (reply: Sent) => string | undefined) {
  const { after } = useTimers()
  const { stillHere: isHere } = useLeaving()
  const locked = ref(false)
  let msg_id = ''
  let sending: Promise<void> | undefined

  async function ask(): Promise<void> {
    const reply = await AccountCommandClient.send_message({ phone })
    if (isHere()) msg_id = take(reply) ?? msg_id
  }

  return {
    isHere,
    /** A refused code leaves the boxes shut for a second. */
    locked,
    lock(): void {
      locked.value = true
      after(1000, () => (locked.value = false))
    },
    send: () => void (sending = ask()),
    /** The service's answer, unless there is none or nobody waits for it. */
    async check(code: string) {
      // A phone may fill in the code before the service has said that it went out.
      const checking = Promise.resolve(sending).then(() => AccountCommandClient.check_code_message({ code, msg_id }))
      const reply = await withWait(checking)
      return reply.content && isHere() ? reply : undefined
    },
  }
}

/** Why no SMS went out; nothing when it did. */
export function sendRefusal({ code, message }: { code: number | string; message: string }): string | undefined {
  if (sameId(code, 200)) return undefined
  return sameId(code, 50014) ? '短信推送余额不足，请联系管理人员！' : message || REFUSED
}
