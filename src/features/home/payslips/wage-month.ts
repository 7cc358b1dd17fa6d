import type { WageSendRecord } from '@/clients/erp/wage'

/** A payslip with its month as the screens write it: "2024" and "3". */
export interface Payslip extends WageSendRecord {
  list_years: string
  list_months: string
}

export function withMonth(record: WageSendRecord): Payslip {
  const [list_years = '', month = ''] = String(record.month ?? '').split('-')
  return { ...record, list_years, list_months: month.replace(/^0/, '') }
}

/** Whole yuan over all records. */
export const totalPay = (records: readonly WageSendRecord[]): number =>
  Math.trunc(records.reduce((sum, { real_wages }) => sum + (Number(real_wages) || 0), 0))

export const thisMonth = (now = new Date()) => [String(now.getFullYear()), String(now.getMonth() + 1)] as const
