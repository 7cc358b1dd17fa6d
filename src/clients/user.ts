import type { ErpLoginContext } from './erp/auth'
import { askHostBriefly, readHost } from './host'
import { readJson } from './reply'
import { storedRecord } from './settings'

const NOBODY: ErpLoginContext = { basic_info: { i_id: '', c_name: '' }, access_token: '' }

/** The signed-in user as the login stored it, else as the phone app knows it. */
export async function signedInUser(): Promise<ErpLoginContext> {
  const stored = storedRecord<ErpLoginContext | undefined>('UserInfo', undefined)
  return stored ?? readHost('native_getUserInfo', NOBODY)
}

/** The user as the phone app knows it now: pay and suggestions belong to whoever holds the phone. */
export async function phoneUser(): Promise<ErpLoginContext> {
  const told = readJson<Partial<ErpLoginContext>>(await askHostBriefly('native_getUserInfo'), {})
  return told.basic_info ? (told as ErpLoginContext) : signedInUser()
}

/**
 * The driver who has signed in, '' for anybody else. A login without a driver leaves the last driver's id in the store,
 * so the login context has the last word.
 */
export function currentDriverId(): string {
  const user = storedRecord<Partial<ErpLoginContext>>('UserInfo', {})
  if (user.basic_info && !user.driver_id) return ''
  const stored = localStorage.getItem('dd_driver_id') ?? ''
  // The enterprise login stores the id as JSON text, the manager one plain. A number keeps its digits, however many.
  const id = readJson<unknown>(stored, stored)
  return typeof id === 'string' ? id : stored
}
