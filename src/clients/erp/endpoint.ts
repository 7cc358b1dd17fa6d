import { type ErpReply, ErpRequest } from './request'

type Ask<Q, R> = (...data: undefined extends Q ? [data?: Q] : [data: Q]) => Promise<ErpReply<R>>

/** One endpoint: what is sent and what the reply's `context` holds. `erpModule` gives it its path. */
export const get = <Q, R>(): Ask<Q, R> => 'get' as never
export const post = <Q, R>(): Ask<Q, R> => 'post' as never

/** An endpoint whose method or address is settled at the moment of the call. */
export const settled = <Q, R>(at: (path: string) => { method: string; path?: string }): Ask<Q, R> => at as never

/** A client module: every endpoint one line; its path comes from its key. */
export function erpModule<T extends object>(endpoints: T): T {
  const calls: Record<string, unknown> = {}
  for (const [key, how] of Object.entries(endpoints)) {
    const ownPath = `/api/ERPWeb/${key}`
    calls[key] = (data?: object) => {
      const { method, path = ownPath } = typeof how === 'function' ? how(ownPath) : { method: how }
      return ErpRequest(path, method, data)
    }
  }
  return calls as T
}

/** Body of actions whose only field is `context`. */
export interface ErpContextBody<T> {
  context: T
}
