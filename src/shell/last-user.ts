import type { Id } from '@/clients/erp/types'
import { runtimeConfig } from '@/clients/runtime-config'
import { readSetting, storedRecord } from '@/clients/settings'
import { keptScreens } from './keep-screens'
import { records } from './route-query'
import { emptySharedState } from './shared-state'

/** A phone app may show one page to several users in turn: whoever signs in meets no screen, choice or driver of the one before. */
export function forgetLastUser(): void {
  signedOut = false
  user = undefined
  keptScreens.value = []
  emptySharedState()
  records.clear()
  for (const { head } of [runtimeConfig.DriverServer, runtimeConfig.testServer]) if (head.driver_id) head.driver_id = ''
  // Only the enterprise edition has learners.
  if (runtimeConfig.onlineServer) runtimeConfig.onlineServer.head.user_id = ''
}

let user: Id | undefined
/** Whom this page serves: who was signed in when it began, or has signed in on it since. The store may name somebody else by now, from another web view. */
export function ownUser(): Id | undefined {
  const login = storedRecord<{ basic_info?: { i_id: Id }; user_name?: string; driver_id?: Id }>('UserInfo', {})
  // In the dispatch edition drivers may share a name, and dispatchers on different servers.
  user ??= login.basic_info?.i_id ?? (login.user_name && [login.user_name, login.driver_id, readSetting('ServerMessage')].join())
  return user
}

let signedOut = false
/** From now on what loads late stores no login, and nothing is held for the next page: the phone app may still name the user who has just left. */
export const leaveUser = (): void => void (signedOut = true)
export const hasLeft = (): boolean => signedOut
