import { runtimeConfig } from '@/clients/runtime-config'

/** Lists of documents name the learner by `id`; one whom the phone app has named as a driver already stays. */
export function nameLearner(id: unknown): void {
  if (typeof id !== 'string' || !id) return
  runtimeConfig.Server.head.user_id = id
  runtimeConfig.onlineServer.head.user_id ||= id
}

/** What every learning screen hands on to the next one. */
export const learnerContext = ({ manager_id, loginState }: Record<string, unknown>) => ({ manager_id, loginState })
