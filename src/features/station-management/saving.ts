import { describle, isOk } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { oneAtATime } from '@/shell/latest'
import { stepBack } from '@/shell/navigation'
import { useLeaving } from '@/shell/screen'
import { askedBeforeAgain } from '@/shell/sent-again'
import { answeredOrTold, tell } from '@/shell/tell'
import { withWait } from '@/widgets/wait'

/** Sends what a form holds, once; after a success, which is then true, the form closes. */
export function useSaving(busy: string, done: string) {
  const { leaveIn, tellLists } = useLeaving()
  const sendAgain = askedBeforeAgain()
  let saved = false
  return oneAtATime(async <Reply extends object>(send: () => Promise<Reply>, isNew = true) => {
    if (saved) return
    const reply = await sendAgain(() => withWait(answeredOrTold(send()), undefined, busy), isNew)
    // Without an answer it may be stored all the same.
    tellLists()
    if (!isOk(reply)) return tell(describle(reply))
    saved = true
    tell(done, 1500, 'success')
    leaveIn(1500)
    return true
  })
}

/** "取消" of a form; what was typed isn't given up unasked. */
export async function cancelForm(holdsText: boolean): Promise<void> {
  if (!holdsText || (await confirmed({ title: '温馨提示', message: '信息还未保存，是否确定取消？' }))) stepBack()
}
