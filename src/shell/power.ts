import { hasInjectionContext, shallowRef } from 'vue'
import { useRoute } from 'vue-router'
import { FlowListApi } from '@/clients/erp/flow-list'
import { answered } from '@/clients/erp/request'
import type { MenuNode } from '@/clients/erp/types'
import { askHostBriefly } from '@/clients/host'
import { writeHostCache } from '@/clients/host/cache'
import { isOk, readJson } from '@/clients/reply'
import { keepText } from '@/clients/settings'
import { storedLogin } from '@/clients/user'
import { listOf } from '@/utils/list-of'
import { currentRoute } from './navigation'
import { permissionMap } from './permission-map'

/** `PermissionMap`: menu code → node with the functions that the user may use there. */
export type PermissionMap = Record<string, Pick<MenuNode, 'funcs'>>

const KEY = 'setsidebarMain'
/** What a login leaves until its own rights have come. */
const NONE = '{}'
let stored = ''
let map: PermissionMap = {}
let askedOn: object | undefined
const arrivals = shallowRef(0)

function permissions(): PermissionMap {
  void arrivals.value // Who asks is asked again when the map has come.
  const text = localStorage.getItem(KEY) ?? ''
  if (text !== stored) map = readJson((stored = text), {})
  if (!text || text === NONE) void askOnce()
  return map
}

/** Forgets the rights of whoever signed in before, so that they can't outlive that login, be it in the phone app. */
export const forgetRights = (): void => keepText(KEY, NONE)

/** Asks for the menu, which says what the user may do, and keeps both for all pages. False when it didn't come. */
export async function loadRights(): Promise<boolean> {
  const login = storedLogin()?.access_token
  const reply = await answered(FlowListApi['SysMenu/GetMenuRecords']({ enable: 1 }))
  // Somebody else may have signed in meanwhile.
  if (!isOk(reply) || storedLogin()?.access_token !== login) return false
  const menu = [...listOf(reply.context)]
  const rights = permissionMap(menu)
  keepText(KEY, JSON.stringify(rights))
  arrivals.value++
  writeHostCache('setMenuList', menu)
  writeHostCache(KEY, rights)
  return true
}

/** Once on each visit of a screen, and not for each of its buttons. What got lost is asked for when they are next drawn. */
async function askOnce(): Promise<void> {
  if (askedOn === currentRoute()) return
  askedOn = currentRoute()
  // After a login whose rights got lost the phone app may still hold those of the last user.
  const text = stored === NONE ? '' : await askHostBriefly('native_GetAPPInfo', KEY)
  if (text) {
    keepText(KEY, text)
    arrivals.value++
  } else if (!(await loadRights())) askedOn = undefined
}

/** Whether the user may "add", "edit", "del" or "inventory" on the current screen. Buttons appear when the host has answered. */
export function $isPowerShow(key: string): boolean {
  // A screen that slides out asks for itself, not for the next one.
  const { code } = (hasInjectionContext() ? useRoute() : currentRoute()).meta
  return code !== undefined && (permissions()[code]?.funcs ?? []).some((func) => func.key === key)
}
