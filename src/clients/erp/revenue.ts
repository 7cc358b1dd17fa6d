import { erpModule, get, post } from './endpoint'
import type { ErpPage } from './request'
import type { Amount, ErpPageQuery, Id } from './types'

/** More fields than these: their captions come as `RevenueColumn`s. */
export interface RevenueSummaryRow {
  line_name?: string
  palte_number?: string
  total_count: Amount
  total_fee: Amount
  [field: string]: unknown
}

export interface RevenueColumn {
  id: Id
  /** The field of the row. */
  prop: string
  label: string
}

export interface CoinBoxLineTotal {
  line_id: Id
  line_name: string
  total_fee: Amount
}

export interface CoinBoxRecord {
  lp_num: string
  line_name: string
  date: string
  total_fee: Amount
  state: number
  state_name: string
  created_name: string
  created_date: string
  check_name: string
  check_time: string
}

interface RevenueQuery extends ErpPageQuery {
  /** 1 by line, 2 by vehicle. */
  table_type: number
  type: 1
  begin: string
  end: string
  vehicle_ids: Id[]
}

export const RevenueApi = erpModule({
  'RevenueSummary/GetTitle': get<{ summary_type: 2; card_type: 1 }, RevenueColumn[]>(),
  /** The last row is the total. */
  'RevenueSummary/GetRevenueList': post<RevenueQuery, { list: RevenueSummaryRow[] | null; total_fee: Amount | null }>(),
  /** Swipes by kind of card. */
  'RevenueSummary/GetTotalByType': post<
    { begin: string; end: string },
    { list: Record<string, number>; summary: { totalCount: number } }
  >(),
  'RevenueSummary/GetTotalByLine': post<{ begin: string; end: string }, { list: Record<string, number> }>(),
  'DayPurse/GetLineData': post<{ start: string; end: string }, { list: CoinBoxLineTotal[]; total_total_fee: Amount }>(),
  'DayPurse/GetByPage': post<ErpPageQuery & { date_start: string; date_end: string; line_id: Id }, ErpPage<CoinBoxRecord>>(),
})
