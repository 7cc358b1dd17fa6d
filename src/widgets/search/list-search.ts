import { listOf } from '@/utils/list-of'

/** How a search list shows its entries: one field, perhaps behind a label. */
export interface SearchRule {
  field: string
  label?: string
  /** The field that tells apart those with the same text, or with none. */
  place?: string
  /** Only persons who drive. */
  drivers?: boolean
}

const fieldOf = (entry: unknown, field: string) => (entry as Record<string, unknown> | null)?.[field]
const textOf = (entry: unknown, { field }: SearchRule) => String(fieldOf(entry, field) ?? '')
export const placeIn = (entry: unknown, { place = '' }: SearchRule): string => String(fieldOf(entry, place) ?? '')
export const labelOf = (entry: unknown, rule: SearchRule): string => (rule.label ?? '') + textOf(entry, rule)

/** The entries whose field holds the text exactly as typed, in their order; without a text all of them. */
export const matches = <T>(entries: readonly T[], text: string, rule: SearchRule): readonly T[] =>
  listOf(entries).filter((entry) => (!rule.drivers || Number(fieldOf(entry, 'is_driver')) === 1) && textOf(entry, rule).includes(text))

const plate = { field: 'lp_num', label: '车牌号:' }
const selfNumber = { field: 'v_num', label: '自编号:', place: 'lp_num' }
const name = { field: 'name' }
const c_name = { field: 'c_name' }
const driver = { field: 'name', drivers: true }

/** What each list searches by `mode`; vehicles by `types`, where 1 and 2 don't mean the same everywhere. */
const MODES = {
  FormSearchList: { car: [plate, selfNumber], user: name, driver },
  PagedSearchList: { car: [selfNumber, plate], user: name, driver },
  departmentList: { car: [selfNumber, plate], user: c_name, duty: c_name, punish: c_name, driver, allLine: name },
}

export function ruleOf(list: keyof typeof MODES, mode: string, types: number): SearchRule {
  const modes: Record<string, SearchRule | SearchRule[]> = MODES[list]
  const rule = modes[mode]
  return (Array.isArray(rule) ? rule[types - 1] : rule) ?? { field: '' }
}
