import { runtimeConfig } from '@/clients/runtime-config'

/**
 * What this page has learned in the present recovery. The steps' addresses can be edited, so they alone
 * must not be enough to send a code elsewhere or to skip it. A login in between may have turned to another
 * server, where somebody else has the same name.
 */
let account: { name: string; server: string; phone: string; confirmed: boolean } | undefined
/** Several servers may share an address. */
const askedServer = () => `${runtimeConfig.serviceURL} ${runtimeConfig.Server.head.server_id}`
const isAbout = (name: string) => account?.name === name && account.server === askedServer()

/** The service named the phone that is bound to the account. */
export const phoneFound = (name: string, phone: string): void => void (account = { name, server: askedServer(), phone, confirmed: false })

/** The code sent to `phone` was right. */
export function codeAccepted(name: string, phone: string): void {
  if (account && isAbout(name) && account.phone === phone) account.confirmed = true
}

export const mayReset = (name: string): boolean => isAbout(name) && !!account?.confirmed
export const endRecovery = (): void => void (account = undefined)

/** What is wrong with a new password, the first fault only. */
export function passwordFault(password: string, repeated: string): { title: string } | { message: string } | undefined {
  if (!password) return { title: '请输入新密码' }
  if (!repeated) return { title: '请再次输入新密码' }
  if (password !== repeated) return { message: '密码输入不一致' }
  if (password.length < 6 || password.length > 20) return { message: '请设置6-20位密码' }
  return undefined
}
