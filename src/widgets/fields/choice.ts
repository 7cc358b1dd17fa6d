import type { DictionaryItem, Id } from '@/clients/erp/types'

/** An entry of a list that a form offers. */
export interface Choice {
  id: Id
  name: string
}
export const choicesOf = (items: readonly DictionaryItem[]): Choice[] => items.map(({ i_id, c_name }) => ({ id: i_id, name: c_name }))
