import type { ErpLoginContext } from './erp/auth'
import { readHost } from './host'
import { readJson } from './reply'
import { storedRecord } from './settings'

/** A login names its person. After a phone was bound the phone app may answer with the account alone: that is none. */
const ifLogin = (context: Partial<ErpLoginContext>) => (context.basic_info ? (context as ErpLoginContext) : undefined)
/** What the phone app says within so many milliseconds. */
function told(ms: number): Promise<Partial<ErpLoginContext>> {
  const silence = new Promise<object>((resolve) => setTimeout(resolve, ms, {}))
  return Promise.race([readHost('native_getUserInfo', {}), silence])
}
const toldLogin = async (ms: number) => ifLogin(await told(ms))
const ifNamed = (user?: ErpLoginContext) => (user?.basic_info.i_id ? user : undefined)

/** What a user reads whom neither the login nor the phone app names. */
export const NOBODY = '未获取到用户信息'

export const storedLogin = (): ErpLoginContext | undefined => ifLogin(storedRecord<Partial<ErpLoginContext>>('UserInfo', {}))

/**
 * The signed-in user as the login stored it, else as the phone app knows it, which may take its time when it has only just started.
 * Nothing when nobody can be named: then nothing is asked for or stored either, as a service may take an empty id for everybody's.
 */
export const signedInUser = async (): Promise<ErpLoginContext | undefined> => ifNamed(storedLogin() ?? (await toldLogin(10_000)))

/** The same as the phone app knows it now: pay and suggestions belong to whoever holds the phone. */
export const phoneUser = async (): Promise<ErpLoginContext | undefined> =>
  ifNamed((await toldLogin(storedLogin() ? 2000 : 10_000)) ?? storedLogin())

/** The driver whom the phone app's login names, that of the dispatch edition too; '' for anybody else. */
export const toldDriverId = async (): Promise<string> => String((await told(10_000)).driver_id || '')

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
