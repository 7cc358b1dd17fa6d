import { showToast } from 'vant'
import { atMost, ErpFailure } from '@/clients/erp/request'

/** Says something for a moment; a server without words says nothing. */
export function tell(message: string, duration = 1500): void {
  if (message) showToast({ message, duration })
}

/** The reply to what the user waits for. When none comes the user hears of it here, unless the service has said why. */
export async function answeredOrTold<Reply extends object>(call: Promise<Reply>): Promise<Reply | undefined> {
  try {
    return await atMost(30_000, call)
  } catch (error) {
    if (!(error instanceof ErpFailure)) throw error
    if (error.status < 400 || error.status >= 500) tell('网络异常,请稍后重试')
    return undefined
  }
}
