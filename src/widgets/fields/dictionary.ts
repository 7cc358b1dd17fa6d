import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { type DictionaryItem, dictionaryItems } from '@/clients/erp/types'
import { isOk } from '@/clients/reply'
import { listOf } from '@/utils/list-of'

/** The entries of these code tables, a list for each in the same order; empty lists when the service refuses or doesn't answer. */
export async function loadDictionary<Codes extends string[]>(...codes: Codes): Promise<{ [At in keyof Codes]: DictionaryItem[] }> {
  const reply = await answered(RepairRecordApi['DataBase/GetDictionary']({ context: codes }))
  const groups = isOk(reply) ? listOf(reply.context) : []
  return codes.map((_, at) => listOf(dictionaryItems(groups[at]))) as { [At in keyof Codes]: DictionaryItem[] }
}
