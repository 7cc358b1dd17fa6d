import type { Amount } from '@/clients/erp/types'
import type { DetailRow } from '@/features/approval-core/detail/detail-form'
import { listOf } from '@/utils/list-of'

/** An amount as records show it: nothing for 0. */
export const filled = (amount: Amount | null | undefined, unit = ''): string => (Number(amount) ? `${amount}${unit}` : '')

/** The rows of each line, below its number. */
export function lineRows<L>(lines: readonly L[] | null, title: string, rowsOf: (line: L) => DetailRow[]): DetailRow[] {
  const rows: DetailRow[] = []
  for (const [at, line] of listOf(lines).entries()) rows.push([`${title}(${at + 1})`, undefined, { heading: true }], ...rowsOf(line))
  return rows
}
