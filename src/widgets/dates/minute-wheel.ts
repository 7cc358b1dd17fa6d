import { daysInMonth } from '@/utils/date-format'

const partsOf = (moment: Date) => [
  moment.getFullYear(),
  moment.getMonth() + 1,
  moment.getDate(),
  moment.getHours(),
  moment.getMinutes(),
  moment.getSeconds(),
]
const LOWEST = [0, 1, 1, 0, 0, 0]
const HIGHEST = [9999, 12, 31, 23, 59, 59]

/** Columns of year, month, day, hour, minute and, if `wanted` has them, seconds between two moments, and where each stands: as near to `wanted` as they allow. */
export function wheelOf(wanted: readonly number[], min: Date, max: Date): { columns: string[][]; values: string[] } {
  const [first, last] = [partsOf(min), partsOf(max)]
  const [columns, chosen]: [string[][], number[]] = [[], []]
  let [atFirst, atLast] = [true, true]
  for (const i of wanted.keys()) {
    const end = i === 2 ? daysInMonth(chosen[0] ?? 0, chosen[1] ?? 0) : HIGHEST[i]
    const from = (atFirst ? first : LOWEST)[i] ?? 0
    const to = (atLast ? last[i] : end) ?? from
    const value = Math.min(Math.max(wanted[i] ?? from, from), to)
    columns.push(Array.from({ length: to - from + 1 }, (_, step) => String(from + step).padStart(2, '0')))
    chosen.push(value)
    atFirst &&= value === from
    atLast &&= value === to
  }
  return { columns, values: chosen.map((value) => String(value).padStart(2, '0')) }
}
