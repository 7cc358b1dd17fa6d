import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { type DictionaryItem, dictionaryItems, type Id } from '@/clients/erp/types'
import { complete, describle, isOk } from '@/clients/reply'
import { listOf } from '@/utils/list-of'

export interface Workshop {
  id: Id | null
  name: string
}
/** A code table with its name. */
export interface CodeTable {
  c_name: string
  entries: readonly DictionaryItem[]
}

/** A code table, or why it hasn't come; below, the same for the workshops. */
export async function loadTable(code: 'repair-management' | 'repairing'): Promise<CodeTable | string> {
  const asked = answered(RepairRecordApi['DataBase/GetDictionary']({ context: [code] }))
  const reply = complete(await asked, ({ context }) => context[0])
  const group = isOk(reply) ? reply.context[0] : undefined
  return group ? { c_name: group.c_name, entries: listOf(dictionaryItems(group)) } : describle(reply)
}

export async function loadWorkshops(): Promise<readonly Workshop[] | string> {
  const reply = await answered(RepairRecordApi['FlowRecord/GetDepartment']())
  return isOk(reply) ? listOf(reply.context) : describle(reply)
}
