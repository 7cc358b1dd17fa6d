import { listOf } from '@/utils/list-of'
import type { DeptTreeNode, LineRecord, MenuNode, OrgDeptNode, PersonRecord, VehicleRecord, VehicleTreeNode } from '../erp/types'
import { readJson } from '../reply'
import { byEdition } from '../runtime-config'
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

/** The enterprise edition keeps the company's lists in the phone app; the others ask the service. */
export const phoneHasLists = (): boolean => byEdition({ enterprise: true, manager: false, dispatch: false })

/** A list, or why it hasn't come: '' when there was no answer. */
export type Found<T> = Promise<readonly T[] | string>
type Kept = Pick<HostCache, 'ERP_CarList' | 'ERP_DriverList' | 'ERP_LineList'>

/** The list that the phone app keeps; only while it keeps none the service is asked. */
export async function keptOrAsked<Key extends keyof Kept>(key: Key, ask: () => Found<Kept[Key][number]>): Found<Kept[Key][number]> {
  const kept: readonly Kept[Key][number][] = listOf(await readHostCache(key))
  return kept.length ? kept : ask()
}

export const writeHostCache = <Key extends keyof HostCache>(key: Key, value: HostCache[Key]): void =>
  callHandler('native_SetInfoToAPP', { key, value: JSON.stringify(value) })
