import { erpModule, get } from './endpoint'
import type { Id } from './types'

/** Kept whole in the settings and by the phone app. */
export interface ErpLoginContext {
  basic_info: { i_id: Id; c_name: string; user_name?: string; phone?: string; remark?: string }
  access_token: string
  driver_id?: Id
  is_driver?: Id
  user_name?: string
  /** "1" a user, "2" a driver. */
  i_type?: string
  phone?: string
}

export const AuthApi = erpModule({
  'Auth/AppLogin': get<{ account: string; password: string; version?: string }, ErpLoginContext>(),
})
