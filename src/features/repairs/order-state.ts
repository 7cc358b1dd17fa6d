import type { RepairOrderQuery } from '@/clients/erp/repair-order'
import type { Amount, Id } from '@/clients/erp/types'

const TONES: Record<string, string> = { 1: 'is-grey', 2: 'is-green', 3: 'is-blue', 4: 'is-orange', 5: 'is-orange' }
export const orderTone = (state: Id): string => TONES[String(state)] ?? 'is-red'

/** A fee that is missing reads like one of nothing. */
export const feeOr = (amount: Amount | null | undefined, none: Amount = 0): Amount =>
  Number(amount || 0) === 0 ? none : (amount as Amount)

/** What an order in repair waits for, or the whole group of them. */
export interface SubState {
  c_name: string
  c_code?: string
}
const WAITS = ['等厂家', '等配件', '尾气检测', '完工未通过']

export type OrderTab = '全部' | '维修中' | '维修完成'

/** What a tab asks for; nothing for a sub-state that nobody knows: then the whole query is empty. */
export function stateQuery(tab: OrderTab, sub?: SubState): Pick<RepairOrderQuery, 'state' | 'state_child' | 'is_state'> | undefined {
  if (tab === '全部') return {}
  if (tab === '维修完成') return { is_state: 3 }
  if (!sub || sub.c_name === '维修中') return { state: 2 }
  return WAITS.includes(sub.c_name) && sub.c_code !== undefined ? { state: 2, state_child: sub.c_code } : undefined
}
