import type { DispatchTripRecord } from '@/clients/dispatch/records'
import { storedRecord, writeSetting } from '@/clients/settings'
import { listOf } from '@/utils/list-of'

/** An entry of the filter, as `DSshiftScreen` keeps it: its text, and whether it is chosen. The first one is "全部". */
export interface StatusFilterEntry {
  name: string
  showIcon: boolean
}

export interface StatusRules {
  /** Offered until others are saved, and after "重置". */
  entries: string
  /** Offered as well until a choice is saved. */
  atFirst?: string
  /** A tapped status takes the place of the one before; "全部" changes by its own tap alone. */
  oneOnly?: true
}

const entriesOf = (names: string): StatusFilterEntry[] => names.split(' ').map((name, at) => ({ name, showIcon: at === 0 }))

export const defaultStatuses = ({ entries }: StatusRules): StatusFilterEntry[] => entriesOf(entries)

export function savedStatuses({ entries, atFirst = '' }: StatusRules): readonly StatusFilterEntry[] {
  const saved = listOf(storedRecord<StatusFilterEntry[] | undefined>('shiftScreen', undefined))
  return saved.length ? saved : entriesOf(`${entries} ${atFirst}`.trim())
}

/** What "确定" saves and applies: nothing chosen is the same as all. */
export function saveStatuses(list: readonly StatusFilterEntry[], rules: StatusRules): readonly StatusFilterEntry[] {
  const chosen = list.some(({ showIcon }) => showIcon) ? list : defaultStatuses(rules)
  writeSetting('shiftScreen', JSON.stringify(chosen))
  return chosen
}

export function toggleStatus(list: readonly StatusFilterEntry[], tapped: number, { oneOnly }: StatusRules): StatusFilterEntry[] {
  const stays = (at: number) => (oneOnly ? at === 0 : at === tapped || (at > 0 && tapped > 0))
  return list.map(({ name, showIcon }, at) => {
    const before = stays(at) && showIcon
    return { name, showIcon: at === tapped ? !before : before }
  })
}

/** What the service narrows trips by. An entry that isn't here loads all of them. */
const KEYS: Record<string, number> = { 未完成: 1, 早发: 2, 晚发: 3, 已发: 12, 已完成: 13 }

/** The key of the last chosen entry that has one, else 0. */
export const statusKey = (list: readonly StatusFilterEntry[]): number =>
  list.reduce((key, { name, showIcon }) => (showIcon && KEYS[name]) || key, 0)

/** The trips of each chosen status, one status after the other: a trip that fits two of them comes twice. */
export function filterTrips(
  trips: readonly DispatchTripRecord[],
  list: readonly StatusFilterEntry[],
  fits: (status: string, name: string) => boolean,
): readonly DispatchTripRecord[] {
  if (list[0]?.showIcon) return trips
  const found: DispatchTripRecord[] = []
  for (const { name, showIcon } of list)
    if (showIcon) found.push(...trips.filter(({ Status }) => (name === '其他' ? !Status : fits(String(Status ?? ''), name))))
  return found
}
