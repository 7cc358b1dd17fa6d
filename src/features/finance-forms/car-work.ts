import { type Ref, toRef } from 'vue'
import type { Amount } from '@/clients/erp/types'
import type { DetailRow } from '@/features/approval-core/detail/detail-form'
import { sumAmounts } from '@/utils/money-capitals'
import { deed, detailLines, type Field, line, shown } from '@/widgets/fields'
import { rounded } from '@/widgets/fields/amounts'
import { filled, lineRows } from './rows'

/** Work on a company car, as repairs and upkeep list it. The fields of both have names of their own. */
interface Names<K extends string> {
  title: string
  /** What is done, what its material and labour cost, and both together. */
  keys: readonly [what: K, material: K, labour: K, sum: K]
}
type Work<K extends string> = Record<K, Amount>
export interface Totals {
  material: Amount
  labour: Amount
  total: Amount
}

export function newWork<K extends string>({ keys }: Names<K>): Work<K> {
  const work = {} as Work<K>
  for (const key of keys) work[key] = ''
  return work
}

/** The lines and, below them, what they come to. `take` gets that whenever an amount was left or a line has gone. */
export function workFields<K extends string>(
  names: Names<K>,
  lines: Ref<Work<K>[]>,
  totals: () => Totals,
  take: (totals: Totals) => void,
): Field[] {
  const [what, material, labour, sum] = names.keys

  function addUp(): void {
    for (const one of lines.value) one[sum] = sumAmounts([one[labour], one[material]]) as Work<K>[K]
    const of = (key: K) => sumAmounts(lines.value.map((one) => one[key]))
    take({ material: of(material), labour: of(labour), total: of(sum) })
  }
  const fieldsOf = (one: Work<K>) => {
    const amount = (label: string, key: K) => {
      const fee = toRef(one, key) as Ref<Amount | null>
      const leave = () => {
        fee.value = rounded(fee.value)
        addUp()
      }
      return line(label, fee, '请输入', { type: 'number', onChanged: leave })
    }
    return [
      line(names.title, toRef(one, what) as Ref<Amount | null>, '请输入'),
      amount('预估材料费(元)', material),
      amount('预估工时费(元)', labour),
      shown('小计(元)', () => String(one[sum] ?? ''), '自动计算总金额'),
    ]
  }
  const total = (label: string, of: keyof Totals) => shown(label, () => String(totals()[of] ?? ''), '自动计算总金额')

  return [
    deed('增加明细', () => void lines.value.push(newWork(names) as never)),
    detailLines(lines, (place) => `${names.title}(${place})`, fieldsOf, addUp),
    total('预估材料费总金额(元)', 'material'),
    total('预估工时费总金额(元)', 'labour'),
    total('预估总金额(元)', 'total'),
  ]
}

export const workRows = <K extends string>(
  { title, keys: [what, material, labour, sum] }: Names<K>,
  lines: readonly Work<K>[] | null,
  totals: Totals,
): DetailRow[] => [
  ...lineRows(lines, title.replace('项目', '明细'), (one) => [
    [title, one[what]],
    ['预估材料费(元)', filled(one[material])],
    ['预估工时费(元)', filled(one[labour])],
    ['小计(元)', filled(one[sum])],
  ]),
  ['预估材料费总金额(元)', filled(totals.material)],
  ['预估工时费总金额(元)', filled(totals.labour)],
  ['预估总金额', filled(totals.total)],
]
