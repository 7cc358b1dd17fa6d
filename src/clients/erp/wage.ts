import { erpModule, post } from './endpoint'
import type { ErpPage } from './request'
import type { ErpPageQuery, Id } from './types'

export interface WageSendRecord {
  /** Year, "-", month. */
  month: string
  real_wages: string
  /** Item to amount, in the order to show. */
  send_money: Record<string, string | number>
}

export const WageApi = erpModule({
  'OaWage/QueryWageSendRecord': post<ErpPageQuery & { user_id: Id; month: string; type: 1 }, ErpPage<WageSendRecord>>(),
})
