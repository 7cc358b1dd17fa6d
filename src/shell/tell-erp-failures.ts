import { showFailToast } from 'vant'
import { type ErpFailure, onErpFailure } from '@/clients/erp/request'
import { callHandler } from '@/clients/host'
import { edition } from '@/clients/runtime-config'
import { confirmed } from './confirm'

/** The manager edition asks the user to sign in again and tells the phone app, which then shows its login. */
const SIGN_IN_AGAIN: Record<number, { message: string; handler: 'native_calltokenerr' | 'native_calltokenoverdue' }> = {
  401: { message: '登录失效请重新登录。', handler: 'native_calltokenerr' },
  403: { message: '当前账号在其他设备登录。', handler: 'native_calltokenoverdue' },
}
let asking = false

async function askToSignIn({ message, handler }: (typeof SIGN_IN_AGAIN)[number]): Promise<void> {
  // Several calls may fail at once: one question, one call to the host.
  if (asking) return
  asking = true
  const sure = await confirmed({ message, closeOnPopstate: false })
  asking = false
  if (sure) callHandler(handler, handler)
}

/** Whether the user hears why. */
function tellWhy({ status, text }: ErpFailure): boolean {
  const again = edition() === 'manager' ? SIGN_IN_AGAIN[status] : undefined
  const says = [401, 403, 404].includes(status) && text !== ''
  if (again) void askToSignIn(again)
  else if (says) showFailToast({ message: text, duration: 3000 })
  return Boolean(again) || says
}

export const tellErpFailures = (): void => onErpFailure(tellWhy)
