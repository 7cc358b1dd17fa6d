import type { OvertimeRule } from '@/clients/erp/attendance'
import { listOf } from '@/utils/list-of'

/** Kinds of overtime as the form calls them. Its codes run the other way round than those of the attendance rules. */
const KINDS = [
  { id: 1, name: '节假日加班' },
  { id: 2, name: '休息日加班' },
  { id: 3, name: '工作日加班' },
]
export const kindOf = (id: unknown) => KINDS.find((kind) => kind.id === Number(id))
export const ruleTypeOf = (kind: number): number => 4 - kind

/** What somebody may ask for, in the order of their rule. */
export const offeredKinds = (rule: OvertimeRule | null) =>
  listOf(rule?.types)
    .filter(({ is_allow }) => Number(is_allow) === 1)
    .map(({ type }) => kindOf(ruleTypeOf(Number(type))))
    .filter((kind) => kind !== undefined)

/** Why no hours can be counted yet, and whether the times are of any use. */
export function refuseTimes(start: string, end: string, kind: unknown): { words: string; clears: boolean } | undefined {
  if (end <= start) return { words: '开始时间必须小于结束时间', clears: true }
  if (!kind) return { words: '请先选择加班类型', clears: false }
  if (start.slice(0, 10) !== end.slice(0, 10)) return { words: '开始时间和结束时间只能选择同一天', clears: true }
  return undefined
}
