import { computed, type Ref, type WritableComputedRef } from 'vue'
import type { Amount } from '@/clients/erp/types'
import type { DetailRow } from '@/features/approval-core/detail/detail-form'
import { sumAmounts } from '@/utils/money-capitals'
import { day, deed, detailLines, type Field, line, shown } from '@/widgets/fields'
import { rounded } from '@/widgets/fields/amounts'
import { filled, lineRows } from './rows'

interface Expenses<L extends object> {
  lines: Ref<L[]>
  newLine(): L
  /** The parts of a line, whatever the form calls them. */
  partsOf(line: L): { date: Ref<string | null>; content: Ref<string | null>; fee: Ref<Amount | null>; count: Ref<Amount | null> }
  total: Ref<Amount>
  capitals: Ref<string>
  count: Ref<Amount>
  spell(total: number): string
  reloadFlow(): void
}

/** Lines of what was spent, with their sums: the amount decides who must approve. */
export function expenseLines<L extends object>({ lines, newLine, partsOf, total, capitals, count, spell, reloadFlow }: Expenses<L>) {
  const sumOf = (part: 'fee' | 'count') => sumAmounts(lines.value.map((one) => partsOf(one)[part].value))
  const sumCounts = () => void (count.value = sumOf('count'))
  function sumFees() {
    const before = capitals.value
    const sum = sumOf('fee')
    total.value = sum
    capitals.value = spell(sum)
    if (capitals.value && capitals.value !== before) reloadFlow()
  }

  /** Receipts of one day lie together: the next line's wheel opens where the last one was left. */
  let lastDay = ''
  const remembered = (date: Ref<string | null>): WritableComputedRef<string | null> =>
    computed({ get: () => date.value, set: (chosen) => void (date.value = lastDay = chosen ?? '') })

  const fieldsOf = (one: L) => {
    const { date, content, fee, count } = partsOf(one)
    const feeChanged = () => {
      fee.value = rounded(fee.value)
      sumFees()
    }
    return [
      day('支出日期', remembered(date), '请选择时间', { opensAt: () => lastDay }),
      line('摘要', content, '请输入'),
      line('金额(元)', fee, '请输入', { type: 'number', onChanged: feeChanged }),
      line('单据张数(张)', count, '请输入', { type: 'digit', onChanged: sumCounts }),
    ]
  }
  const removed = () => {
    sumFees()
    sumCounts()
  }

  const fields: Field[] = [
    deed('增加明细', () => void lines.value.push(newLine())),
    detailLines(lines, (place) => `费用明细(${place})`, fieldsOf, removed),
    shown('总金额(小写)(元)', () => String(total.value), '自动计算总金额', true),
    shown('总金额(大写)', () => capitals.value, '自动转换大写总金额'),
    shown('单据总数(张)', () => String(count.value), '自动计算总数'),
  ]
  const isEmpty = () => [total, capitals, count].every(({ value }) => value === '')
  return { fields, refuseDraft: () => (isEmpty() ? '请填写 总金额、总单据张数 后再保存' : undefined) }
}

interface Expense {
  date?: string | null
  content: string | null
  fee: Amount | null
  count: Amount | null
}
/** The same in a record: each line, then what all come to. */
export const expenseRows = (
  title: string,
  lines: readonly Expense[],
  { fee, capitals, count }: { fee: Amount; capitals: string; count: Amount },
): DetailRow[] => [
  ...lineRows(lines, title, (one) => [
    ['支出日期', one.date],
    ['摘要', one.content],
    ['金额', filled(one.fee, '元')],
    ['单据张数', filled(one.count, '张')],
  ]),
  ['总金额（小写）', filled(fee, '元')],
  ['总金额（大写）', capitals],
  ['单据总数', filled(count, '张')],
]
