import type { DictionaryItem, Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'

/** An entry of a list that a form offers. */
export interface Choice {
  id: Id
  name: string
}
/** Forms store an entry's id or its code. */
export const choicesOf = (items: readonly DictionaryItem[], key: 'i_id' | 'c_code' = 'i_id'): Choice[] =>
  items.map((item) => ({ id: item[key], name: item.c_name }))

/** How a value reads: by its option, or as the record words it. */
export const nameOf = (id: Id | null, options: readonly Choice[], stored?: string | null): string =>
  options.find((option) => sameId(option.id, id))?.name ?? ((id && stored) || '')
