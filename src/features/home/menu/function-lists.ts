import type { ErpLoginContext } from '@/clients/erp/auth'
import { DocumentApi } from '@/clients/erp/document'
import { FlowListApi } from '@/clients/erp/flow-list'
import { answered, type ErpReply } from '@/clients/erp/request'
import type { CommonUseItem, FunctionGroup, Id, MenuNode } from '@/clients/erp/types'
import { pushNextVC } from '@/clients/host'
import { readHostCache } from '@/clients/host/cache'
import { describle, isOk } from '@/clients/reply'
import { edition } from '@/clients/runtime-config'
import { phoneUser, signedInUser } from '@/clients/user'
import { listOf } from '@/utils/list-of'
import { openFunction } from '../function-menu-route'
import { groupsOf, type MenuRule } from './function-menu'

/** A list, or why there is none: the service's words, '' when no answer came. */
type ListOrWords<T> = readonly T[] | string
type Groups = ListOrWords<FunctionGroup>

/** The function lists of the ERP editions are one screen: here is what differs. */
interface FunctionList {
  /** Milliseconds before the phone app is asked who has signed in. */
  wait: number
  user: () => Promise<ErpLoginContext | undefined>
  groups: (userId: Id) => Promise<Groups>
  /** The groups are asked for when the user's own functions have come, not beside them. */
  inTurn: boolean
  /** Beside the title of the user's own functions. */
  hint: string
  open: (item: CommonUseItem) => void
  /** A function added takes the last place but one, and one that is there already is passed over without a word. */
  addsBeforeLast?: boolean
  /** The user's own functions show the colours that other screens gave them. */
  coloured?: boolean
  /** Belongs to the phone app's own bars: the back key leaves it where it is. */
  stays: boolean
}

const BY_CODE: MenuRule = { by: 'code', root: 13000000, barred: 13040000, after: 13030000, barredEnds: true, skipped: [13060000] }
const BY_ID: MenuRule = { by: 'id', root: 956550, barred: 956711, after: 956689, barredEnds: true, skipped: [] }

async function listFrom<T>(call: Promise<ErpReply<T[]>>): Promise<ListOrWords<T>> {
  const reply = await answered(call)
  return isOk(reply) ? listOf(reply.context) : describle(reply)
}

const keptMenu = async () => listOf(await readHostCache('setMenuList'))

async function menuGroups(rule: MenuRule, userId: Id, kept: readonly MenuNode[] = []): Promise<Groups> {
  const menu = kept.length ? kept : await listFrom(FlowListApi['SysMenu/GetMenuRecords']({ enable: 1 }))
  return typeof menu === 'string' ? menu : groupsOf(menu, rule, userId)
}

async function iconList(): Promise<Groups> {
  const groups = await listFrom(DocumentApi['WorkPlace/GetIconList']())
  return typeof groups === 'string' ? groups : groups.map((group) => ({ ...group, child: [...listOf(group.child)] }))
}

const openByMenu = ({ type_name, name, jump_url }: CommonUseItem) =>
  pushNextVC({ title: type_name?.includes('调度系统') ? '功能列表' : (type_name ?? ''), subTitle: name, path: jump_url ?? '' })

const enterprise: FunctionList = {
  wait: 130,
  user: signedInUser,
  groups: async (userId) => menuGroups(BY_CODE, userId, await keptMenu()),
  inTurn: false,
  hint: '\u00A0\u00A0(按住拖动顺序)',
  open: openByMenu,
  stays: true,
}

const manager: FunctionList = {
  ...enterprise,
  wait: 30,
  user: phoneUser,
  groups: (userId) => menuGroups(BY_ID, userId),
  inTurn: true,
}

/** Routes beside /menu. */
const others: Record<string, FunctionList> = {
  menuText: { ...enterprise, groups: iconList, inTurn: true, open: ({ name }) => openFunction(name), addsBeforeLast: true },
  newMenu: {
    ...enterprise,
    wait: 0,
    groups: async (userId) => menuGroups({ ...BY_CODE, barredEnds: false, skipped: [13050000, 13060000] }, userId, await keptMenu()),
    hint: '（按住拖动排序）',
    coloured: true,
    stays: false,
  },
}

export const functionList = (route: unknown): FunctionList => others[String(route)] ?? (edition() === 'manager' ? manager : enterprise)
