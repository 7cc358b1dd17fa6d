import type { ErpLoginContext } from '@/clients/erp/auth'
import { readHost } from '@/clients/host'
import { signedInUser } from '@/clients/user'

/** Whom a home greets: a phone app that has only just started may take its time to say who that is. */
export async function homeUser(): Promise<ErpLoginContext | undefined> {
  const user = (await signedInUser()) ?? (await readHost('native_getUserInfo', undefined))
  return user?.basic_info?.i_id ? user : undefined
}
