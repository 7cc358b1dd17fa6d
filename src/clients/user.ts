import type { ErpLoginContext } from './erp/auth'
import { readHost } from './host'
import { readJson } from './reply'
import { readSetting } from './settings'

const NOBODY: ErpLoginContext = { basic_info: { i_id: '', c_name: '' }, access_token: '' }

/** The signed-in user as the login stored it, else as the phone app knows it. */
export async function signedInUser(): Promise<ErpLoginContext> {
  const stored = readJson<ErpLoginContext | undefined>(readSetting('UserInfo'), undefined)
  return stored ?? readHost('native_getUserInfo', NOBODY)
}

/**
 * The driver who has signed in, '' for anybody else. A login without a driver leaves the last driver's id in the store,
 * so the login context has the last word.
 */
export function currentDriverId(): string {
  const user = readJson<Partial<ErpLoginContext>>(readSetting('UserInfo'), {})
  if (user.basic_info && !user.driver_id) return ''
  const stored = localStorage.getItem('dd_driver_id') ?? ''
  // The enterprise login stores the id as JSON text, the manager one plain.
  return String(readJson<string | number>(stored, stored))
}
