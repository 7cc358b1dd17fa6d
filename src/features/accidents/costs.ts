import { toRef } from 'vue'
import type { AccidentCostSheet } from '@/clients/erp/accident'
import type { Amount } from '@/clients/erp/types'
import { sumAmounts } from '@/utils/money-capitals'
import { area, type Field, line, shown } from '@/widgets/fields'

/** A sheet as it is typed or stored. */
export type Costs = { [Key in keyof AccidentCostSheet]: AccidentCostSheet[Key] | null }

export const newCosts = (amount: Amount): Costs => ({
  n_fee: amount,
  n_medical_fee: amount,
  n_missed_fee: amount,
  n_nursing_fee: amount,
  n_food_fee: amount,
  n_traffic_fee: amount,
  n_actual_fee: amount,
  n_insurance_post_fee: amount,
  n_insurance_pay_fee: amount,
  n_personal_fee: amount,
  n_loss_fee: amount,
  c_fee_remark: '',
})

/** The estimate and what the insurer was asked for aren't among them. */
const SPENT = ['n_medical_fee', 'n_missed_fee', 'n_nursing_fee', 'n_food_fee', 'n_traffic_fee', 'n_actual_fee'] as const
const REFUNDED = ['n_insurance_pay_fee', 'n_personal_fee'] as const
type Counted = (typeof SPENT | typeof REFUNDED)[number]

/** What an accident costs in the end. Some screens count whole yuan alone: 12.9 as 12. */
export function netLoss(costs: Pick<Costs, Counted>, fractions: 'drop' | 'keep'): number {
  const amount = (key: Counted) => {
    const value = Number(costs[key]) || 0
    return fractions === 'drop' ? Math.trunc(value) : value
  }
  return sumAmounts([...SPENT.map(amount), ...REFUNDED.map((key) => -amount(key))])
}

type Row = readonly [key: Exclude<keyof Costs, 'n_loss_fee' | 'c_fee_remark'>, label: string]
const SINGLE: Row[] = [
  ['n_fee', '预估费用'],
  ['n_medical_fee', '医疗费用'],
  ['n_missed_fee', '误工费用'],
  ['n_nursing_fee', '护理费用'],
  ['n_food_fee', '伙食费用'],
  ['n_traffic_fee', '交通费用'],
]
const CLAIMED: Row = ['n_insurance_post_fee', '保险提交金额']
const PAID: Row = ['n_insurance_pay_fee', '保险赔付金额']
const others = (who: '他人' | '个人'): Row => ['n_personal_fee', `${who}赔付金额`]

/** The amounts of each screen in its order. */
export const COST_ROWS = {
  form: [...SINGLE, ['n_actual_fee', '实际维修费用'], CLAIMED, PAID, others('他人')],
  editor: [...SINGLE, ['n_actual_fee', '实际维修费用'], CLAIMED, PAID, others('个人')],
  detail: [...SINGLE, CLAIMED, ['n_actual_fee', '实际维修金额'], PAID, others('他人')],
  managerDetail: [['n_actual_fee', '实际维修金额'], PAID, others('个人')],
} satisfies Record<string, readonly Row[]>

interface CostOptions {
  unit?: '（元）' | '(元)'
  /** The net loss is typed like the rest. */
  typesLoss?: boolean
  hint?: string
}
export function costFields(
  costs: Costs,
  rows: readonly Row[],
  { unit = '（元）', typesLoss = false, hint = '请输入' }: CostOptions = {},
): Field[] {
  const amount = ([key, label]: Row | readonly ['n_loss_fee', string]) =>
    line(`${label}${unit}`, toRef(costs, key), '', { type: 'number', required: false })
  return [
    ...rows.map(amount),
    typesLoss ? amount(['n_loss_fee', '事故净损失']) : shown(`事故净损失${unit}`, () => String(costs.n_loss_fee ?? ''), '', false),
    area('费用备注', toRef(costs, 'c_fee_remark'), hint, { required: false, max: 0 }),
  ]
}
/** What the net loss follows. */
export const countedCosts = (costs: Costs): unknown[] => [...SPENT, ...REFUNDED].map((key) => costs[key])
