import type { ErpReply } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { NOBODY, signedInUser } from '@/clients/user'

/**
 * Asks for what belongs to the signed-in user, or stores it. For nobody nothing goes out, and that reads like a refusal.
 * The user is looked up each time, since the phone app may know them later.
 */
export async function askOwn<R>(ask: (user_id: Id) => Promise<ErpReply<R>>): Promise<ErpReply<R>> {
  const user = await signedInUser()
  return user ? ask(user.basic_info.i_id) : ({ head: { result: '', describle: NOBODY } } as ErpReply<R>)
}
