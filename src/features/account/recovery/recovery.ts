/**
 * What this page has learned in the present recovery. The steps' addresses can be edited, so they alone
 * must not be enough to send a code elsewhere or to skip it.
 */
let account: { name: string; phone: string; confirmed: boolean } | undefined

/** The service named the phone that is bound to the account. */
export const phoneFound = (name: string, phone: string): void => void (account = { name, phone, confirmed: false })

/** The code sent to `phone` was right. */
export function codeAccepted(name: string, phone: string): void {
  if (account?.name === name && account.phone === phone) account.confirmed = true
}

export const mayReset = (name: string): boolean => account?.name === name && account.confirmed
export const endRecovery = (): void => void (account = undefined)

/** What is wrong with a new password, the first fault only. */
export function passwordFault(password: string, repeated: string): { title: string } | { message: string } | undefined {
  if (!password) return { title: '请输入新密码' }
  if (!repeated) return { title: '请再次输入新密码' }
  if (password !== repeated) return { message: '密码输入不一致' }
  if (password.length < 6 || password.length > 20) return { message: '请设置6-20位密码' }
  return undefined
}
