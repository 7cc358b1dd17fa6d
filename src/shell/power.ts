import { hasInjectionContext, shallowRef } from 'vue'
import { useRoute } from 'vue-router'
import type { MenuNode } from '@/clients/erp/types'
import { askHost } from '@/clients/host'
import { readJson } from '@/clients/reply'
import { currentRoute } from './navigation'

/** `PermissionMap`: menu code → node with the functions that the user may use there. */
export type PermissionMap = Record<string, Pick<MenuNode, 'funcs'>>

const KEY = 'setsidebarMain'
let stored = ''
let map: PermissionMap = {}
let askedOn: object | undefined
const arrivals = shallowRef(0)

function permissions(): PermissionMap {
  void arrivals.value // Who asks is asked again when the map has come.
  const text = localStorage.getItem(KEY) ?? ''
  if (text !== stored) map = readJson((stored = text), {})
  if (!text) askOnce()
  return map
}

/** Once on each visit of a screen, and not for each of its buttons. */
function askOnce(): void {
  if (askedOn === currentRoute()) return
  askedOn = currentRoute()
  void askHost('native_GetAPPInfo', KEY).then((text) => {
    if (!text) return
    localStorage.setItem(KEY, text)
    arrivals.value++
  })
}

/** Whether the user may "add", "edit", "del" or "inventory" on the current screen. Buttons appear when the host has answered. */
export function $isPowerShow(key: string): boolean {
  // A screen that slides out asks for itself, not for the next one.
  const { code } = (hasInjectionContext() ? useRoute() : currentRoute()).meta
  return code !== undefined && (permissions()[code]?.funcs ?? []).some((func) => func.key === key)
}
