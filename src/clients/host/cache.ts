import type { DeptTreeNode, LineRecord, OrgDeptNode, PersonRecord, VehicleRecord, VehicleTreeNode } from '../erp/types'
import { readJson } from '../reply'
import { askHost, callHandler } from '.'

/** Lists that the phone app keeps for all pages, so that screens needn't ask the server. */
export interface HostCache {
  ERP_CarTree: VehicleTreeNode[]
  ERP_VehicleTree: VehicleTreeNode[]
  /** The tree's root. */
  ERP_PersonTree: DeptTreeNode
  ERP_DeptTree: OrgDeptNode[]
  ERP_DriverList: PersonRecord[]
  ERP_AllPersonList: PersonRecord[]
  ERP_LineList: LineRecord[]
  ERP_CarList: VehicleRecord[]
  /** The menu and the user's rights in it, by menu code. */
  setMenuList: object[]
  setsidebarMain: Record<string, object>
}

/**
 * Nothing before the list was first loaded: ask the server then.
 * Who can ask it gives the phone app, which may not be there, so many milliseconds.
 */
export async function readHostCache<Key extends keyof HostCache>(key: Key, atMost?: number): Promise<HostCache[Key] | undefined> {
  const answers = [askHost('native_GetAPPInfo', key)]
  if (atMost !== undefined) answers.push(new Promise((resolve) => setTimeout(resolve, atMost, '')))
  return readJson<HostCache[Key] | undefined>(await Promise.race(answers), undefined)
}

export const writeHostCache = <Key extends keyof HostCache>(key: Key, value: HostCache[Key]): void =>
  callHandler('native_SetInfoToAPP', { key, value: JSON.stringify(value) })
