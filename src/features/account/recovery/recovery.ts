import { runtimeConfig } from '@/clients/runtime-config'
import { useSharedState } from '@/shell/shared-state'

/**
 * What the screens have learned in the present recovery. The steps' addresses can be edited, so they alone
 * must not be enough to send a code elsewhere or to skip it. A login in between may have turned to another
 * server, where somebody else has the same name.
 */
interface Recovery {
  name: string
  server: string
  phone: string
  confirmed: boolean
}
/** Several servers may share an address. */
const askedServer = () => `${runtimeConfig.serviceURL} ${runtimeConfig.Server.head.server_id}`
function recoveryOf(name: string): Recovery | undefined {
  const known: Recovery | undefined = useSharedState().recovery
  return known?.name === name && known.server === askedServer() ? known : undefined
}

/** The service named the phone that is bound to the account. */
export const phoneFound = (name: string, phone: string): void =>
  void (useSharedState().recovery = { name, server: askedServer(), phone, confirmed: false } satisfies Recovery)

/** The code sent to `phone` was right. */
export function codeAccepted(name: string, phone: string): void {
  const known = recoveryOf(name)
  if (known?.phone === phone) known.confirmed = true
}

export const mayReset = (name: string): boolean => !!recoveryOf(name)?.confirmed
export const endRecovery = (): void => void (useSharedState().recovery = undefined)

/** What is wrong with a new password, the first fault only. */
export function passwordFault(password: string, repeated: string): { title: string } | { message: string } | undefined {
  if (!password) return { title: '请输入新密码' }
  if (!repeated) return { title: '请再次输入新密码' }
  if (password !== repeated) return { message: '密码输入不一致' }
  if (password.length < 6 || password.length > 20) return { message: '请设置6-20位密码' }
  return undefined
}
