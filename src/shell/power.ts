import { shallowRef } from 'vue'
import { askHost } from '@/clients/host'
import { readJson } from '@/clients/reply'
import { currentRoute } from './navigation'

/** A menu node with the functions that the user may use there. */
export interface PermissionNode {
  code: string
  name?: string
  funcs?: { key: string }[] | null
}
/** `PermissionMap`: menu code → node. */
export type PermissionMap = Record<string, PermissionNode>

const KEY = 'setsidebarMain'
const asked = shallowRef<PermissionMap>()

function permissions(): PermissionMap | undefined {
  const stored = localStorage.getItem(KEY)
  if (stored) return readJson<PermissionMap>(stored, {})
  if (!asked.value) {
    asked.value = {}
    void askHost('native_GetAPPInfo', KEY).then((text) => {
      if (text) localStorage.setItem(KEY, text)
      asked.value = readJson<PermissionMap>(text, {})
    })
  }
  return asked.value
}

/** Whether the user may "add", "edit", "del" or "inventory" on the current screen. Buttons appear when the host has answered. */
export function $isPowerShow(key: string): boolean {
  const code = currentRoute().meta.code
  const map = permissions()
  return code !== undefined && (map?.[code]?.funcs ?? []).some((func) => func.key === key)
}
