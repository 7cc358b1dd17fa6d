import { readJson } from '@/clients/reply'
import { readSetting, writeSetting } from '@/clients/settings'

/** What the account screens read of the stored login, whichever edition wrote it. */
export interface StoredAccount {
  user_name?: string
  i_type?: string
  phone?: string
  server_name?: string
  basic_info?: { user_name?: string; phone?: string; remark?: string }
  [field: string]: unknown
}

export const storedAccount = (): StoredAccount | undefined => readJson<StoredAccount | undefined>(readSetting('UserInfo'), undefined)

export const storePhone = (phone: string): void => writeSetting('UserInfo', JSON.stringify({ ...storedAccount(), phone }))

/** No phone is bound to the account yet. */
export const isUnbound = (phone: string | undefined): boolean => !phone || phone === '未绑定'
