import { readJson } from '@/clients/reply'
import { readSetting, storedRecord, writeSetting } from '@/clients/settings'

/** What the account screens read of a login context, whichever edition wrote it. */
export interface StoredAccount {
  user_name?: string
  /** "1" a user, "2" a driver. */
  i_type?: string
  phone?: string
  remark?: string
  server_name?: string
  basic_info?: StoredAccount
  [field: string]: unknown
}

/** An ERP login may name its account only in `basic_info`; a phone bound since then stands beside it. */
export function readAccount(text: string): StoredAccount | undefined {
  const context = readJson<StoredAccount | undefined>(text, undefined)
  if (!context?.basic_info) return context
  const { user_name, i_type, phone, remark } = context.basic_info
  return {
    ...context,
    user_name: context.user_name || user_name,
    i_type: context.i_type || i_type,
    phone: context.phone || phone,
    remark: context.remark || remark,
  }
}

export const storedAccount = (): StoredAccount | undefined => readAccount(readSetting('UserInfo'))

export const storePhone = (phone: string): void =>
  writeSetting('UserInfo', JSON.stringify({ ...storedRecord<object>('UserInfo', {}), phone }))

/** No phone is bound to the account yet. */
export const isUnbound = (phone: string | undefined): boolean => !phone || phone === '未绑定'

/** Phones fill in or copy a number with blanks, and with marks that nobody sees. */
export const barePhone = (typed: string): string => typed.replace(/[\s\u202a-\u202e]/g, '')
