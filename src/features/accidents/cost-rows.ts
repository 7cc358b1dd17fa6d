import { toRef } from 'vue'
import { area, type Field, line, shown } from '@/widgets/fields'
import type { Costs } from './net-loss'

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
    line(`${label}${unit}`, toRef(costs, key), '', { type: 'number', signed: key === 'n_loss_fee', required: false })
  return [
    ...rows.map(amount),
    typesLoss ? amount(['n_loss_fee', '事故净损失']) : shown(`事故净损失${unit}`, () => String(costs.n_loss_fee ?? ''), '', false),
    area('费用备注', toRef(costs, 'c_fee_remark'), hint, { required: false, max: 0 }),
  ]
}
