import { runtimeConfig } from '@/clients/runtime-config'
import { currentDriverId, NOBODY } from '@/clients/user'
import { currentRoute } from '@/shell/navigation'

const textOf = (id: unknown) => (typeof id === 'string' ? id : '')

/** Documents name their learner to the dispatch service too. `isNew`: this one takes the place of whoever has learnt on the page before. */
export function nameLearner(id: unknown, isNew = false): void {
  if (!textOf(id)) return
  runtimeConfig.Server.head.user_id = textOf(id)
  if (isNew) runtimeConfig.onlineServer.head.user_id = textOf(id)
}

/** What the service has for the learner, or is to store. For nobody nothing is sent: it might take an empty id for everybody's. */
export async function askForLearner<Reply extends object>(ask: () => Promise<Reply>): Promise<Reply> {
  const { head } = runtimeConfig.onlineServer
  // The driver whom the phone app has named, else whom the address names, else the driver who has signed in.
  head.user_id ||= textOf(currentRoute().query.id) || currentDriverId()
  return head.user_id ? ask() : ({ head: { result: '', describle: NOBODY } } as unknown as Reply)
}

/** What every learning screen hands on to the next one. */
export const learnerContext = ({ manager_id, loginState }: Record<string, unknown>) => ({ manager_id, loginState })
