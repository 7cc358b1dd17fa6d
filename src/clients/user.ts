import type { ErpLoginContext } from './erp/auth'
import { askHost, askHostBriefly } from './host'
import { readJson } from './reply'
import { storedRecord } from './settings'

const NOBODY: ErpLoginContext = { basic_info: { i_id: '', c_name: '' }, access_token: '' }

/** A login names its person. After a phone was bound the phone app may answer with the account alone: that is none. */
const ifLogin = (context: Partial<ErpLoginContext>) => (context.basic_info ? (context as ErpLoginContext) : undefined)
const toldLogin = (answer: string) => ifLogin(readJson<Partial<ErpLoginContext>>(answer, {}))

export const storedLogin = (): ErpLoginContext | undefined => ifLogin(storedRecord<Partial<ErpLoginContext>>('UserInfo', {}))

/** The signed-in user as the login stored it, else as the phone app knows it. */
export const signedInUser = async (): Promise<ErpLoginContext> => storedLogin() ?? toldLogin(await askHost('native_getUserInfo')) ?? NOBODY

/**
 * The user as the phone app knows it now: pay and suggestions belong to whoever holds the phone.
 * Nothing when nobody can be named; then neither is asked for.
 */
export async function phoneUser(): Promise<ErpLoginContext | undefined> {
  const user = toldLogin(await askHostBriefly('native_getUserInfo')) ?? storedLogin()
  return user?.basic_info.i_id ? user : undefined
}

/**
 * The driver who has signed in, '' for anybody else. A login without a driver leaves the last driver's id in the store,
 * so the login context has the last word.
 */
export function currentDriverId(): string {
  const user = storedRecord<Partial<ErpLoginContext>>('UserInfo', {})
  if (user.basic_info && !user.driver_id) return ''
  const stored = localStorage.getItem('dd_driver_id') ?? String(user.driver_id ?? '')
  // The enterprise login stores the id as JSON text, the manager one plain. A number keeps its digits, however many.
  const id = readJson<unknown>(stored, stored)
  return typeof id === 'string' ? id : stored
}
