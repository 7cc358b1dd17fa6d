import type { DeptTreeNode, LineRecord, MenuNode, OrgDeptNode, PersonRecord, VehicleRecord, VehicleTreeNode } from '../erp/types'
import { readJson } from '../reply'
import { askHostBriefly, callHandler } from '.'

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
  setMenuList: MenuNode[]
  setsidebarMain: Record<string, Pick<MenuNode, 'funcs'>>
}

/** Nothing before the list was first loaded, or from a phone app that doesn't answer: ask the server then. */
export const readHostCache = async <Key extends keyof HostCache>(key: Key): Promise<HostCache[Key] | undefined> =>
  readJson<HostCache[Key] | undefined>(await askHostBriefly('native_GetAPPInfo', key), undefined)

export const writeHostCache = <Key extends keyof HostCache>(key: Key, value: HostCache[Key]): void =>
  callHandler('native_SetInfoToAPP', { key, value: JSON.stringify(value) })
