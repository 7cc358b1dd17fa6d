import type { DictionaryItem, Id } from '@/clients/erp/types'
import type { Required } from './required'

/** An entry of a list that a form offers. */
export interface Choice {
  id: Id
  name: string
}
/** What the fields take that offer one entry of a list. */
export interface ChoiceInputs {
  label: string
  /** Heads the list. */
  title?: string
  placeholder?: string
  required?: Required
  options: readonly Choice[]
  /** The name of a stored value that the options don't know, or not yet. */
  stored?: string | null
}

/** Forms store an entry's id or its code. */
export const choicesOf = (items: readonly DictionaryItem[], key: 'i_id' | 'c_code' = 'i_id'): Choice[] =>
  items.map((item) => ({ id: item[key], name: item.c_name }))

/** The option with this id, be it a text for a number. Unlike a record's id, 0 is a choice like others. */
export const optionOf = (id: Id | null, options: readonly Choice[]): Choice | undefined =>
  options.find((option) => String(option.id) === String(id ?? ''))

/** How a value reads: by its option, or as the record words it. */
export const nameOf = (id: Id | null, options: readonly Choice[], stored?: string | null): string =>
  optionOf(id, options)?.name ?? ((id && stored) || '')
