import type { AccidentCostSheet } from '@/clients/erp/accident'
import type { Amount } from '@/clients/erp/types'
import { sumAmounts } from '@/utils/money-capitals'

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

/** What the net loss follows. */
export const countedCosts = (costs: Costs): unknown[] => [...SPENT, ...REFUNDED].map((key) => costs[key])
