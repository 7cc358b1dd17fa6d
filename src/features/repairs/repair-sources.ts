import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { type DictionaryItem, dictionaryItems, type Id } from '@/clients/erp/types'
import { isOk } from '@/clients/reply'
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

/** Nothing when the service refuses or has no such table. */
export async function loadTable(code: 'repair-management' | 'repairing'): Promise<CodeTable | undefined> {
  const reply = await answered(RepairRecordApi['DataBase/GetDictionary']({ context: [code] }))
  const group = isOk(reply) ? listOf(reply.context)[0] : undefined
  return group && { c_name: group.c_name, entries: listOf(dictionaryItems(group)) }
}

export async function loadWorkshops(): Promise<readonly Workshop[]> {
  const reply = await answered(RepairRecordApi['FlowRecord/GetDepartment']())
  return isOk(reply) ? listOf(reply.context) : []
}
