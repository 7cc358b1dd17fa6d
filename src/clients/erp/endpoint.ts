import { type ErpReply, ErpRequest } from './request'

type Ask<Q, R> = (...data: undefined extends Q ? [data?: Q] : [data: Q]) => Promise<ErpReply<R>>

/** One endpoint: what is sent and what the reply's `context` holds. `erpModule` gives it its path. */
export const get = <Q, R>(): Ask<Q, R> => 'get' as never
export const post = <Q, R>(): Ask<Q, R> => 'post' as never

/** A client module: every endpoint one line; its path comes from its key. */
export function erpModule<T extends object>(endpoints: T): T {
  const calls: Record<string, unknown> = {}
  for (const [path, method] of Object.entries(endpoints))
    calls[path] = (data?: object) => ErpRequest(`/api/ERPWeb/${path}`, method as string, data)
  return calls as T
}

/** Body of actions whose only field is `context`. */
export interface ErpContextBody<T> {
  context: T
}
