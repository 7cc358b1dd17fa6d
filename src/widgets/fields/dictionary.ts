import type { ShallowRef } from 'vue'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { type DictionaryItem, dictionaryItems } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { listOf } from '@/utils/list-of'
import { type Choice, choicesOf } from './choice'

type Tables<Codes extends string[]> = { [At in keyof Codes]: DictionaryItem[] }

/** The entries of these code tables, a list for each in the same order; else why they haven't come, '' when there was no answer. */
export async function askDictionary<Codes extends string[]>(...codes: Codes): Promise<Tables<Codes> | string> {
  const reply = await answered(RepairRecordApi['DataBase/GetDictionary']({ context: codes }))
  if (!isOk(reply)) return describle(reply)
  const groups = listOf(reply.context)
  return codes.map((_, at) => listOf(dictionaryItems(groups[at]))) as Tables<Codes>
}

/** Fills a field's list from a code table: `untilItComes(() => loadChoices('maintenance-type', types, 'c_code'))` */
export async function loadChoices(code: string, choices: ShallowRef<readonly Choice[]>, key?: 'i_id' | 'c_code'): Promise<true | string> {
  const tables = await askDictionary(code)
  if (typeof tables === 'string') return tables
  choices.value = choicesOf(tables[0], key)
  return true
}
