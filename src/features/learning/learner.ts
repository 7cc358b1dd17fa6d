import { runtimeConfig } from '@/clients/runtime-config'
import { NOBODY } from '@/clients/user'

/** Lists of documents name the learner by `id`; one whom the phone app has named as a driver already stays. */
export function nameLearner(id: unknown): void {
  if (typeof id !== 'string' || !id) return
  runtimeConfig.Server.head.user_id = id
  runtimeConfig.onlineServer.head.user_id ||= id
}

/** What the service has for the learner. For nobody nothing is asked: it might take an empty id for everybody's. */
export const askForLearner = async <Reply extends object>(ask: () => Promise<Reply>): Promise<Reply> =>
  runtimeConfig.onlineServer.head.user_id ? ask() : ({ head: { result: '', describle: NOBODY } } as unknown as Reply)

/** What every learning screen hands on to the next one. */
export const learnerContext = ({ manager_id, loginState }: Record<string, unknown>) => ({ manager_id, loginState })
