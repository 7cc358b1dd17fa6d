import { runtimeConfig } from '@/clients/runtime-config'
import { keptScreens } from './keep-screens'
import { records } from './route-query'
import { emptySharedState } from './shared-state'

/** A phone app may show one page to several users in turn: whoever signs in meets no screen, choice or driver of the one before. */
export function forgetLastUser(): void {
  keptScreens.value = []
  emptySharedState()
  records.clear()
  for (const { head } of [runtimeConfig.DriverServer, runtimeConfig.testServer]) if (head.driver_id) head.driver_id = ''
  // Only the enterprise edition has learners.
  if (runtimeConfig.onlineServer) runtimeConfig.onlineServer.head.user_id = ''
}

let signedOut = false
/** From now on what loads late stores no login: the phone app may still name the user who has just left. */
export const leaveUser = (): void => void (signedOut = true)
export const hasLeft = (): boolean => signedOut
