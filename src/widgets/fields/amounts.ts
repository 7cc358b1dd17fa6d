import type { Ref } from 'vue'
import type { Amount } from '@/clients/erp/types'
import { tell } from '@/shell/tell'

const EXACT = {
  /** 0, 12, 12.5 and 12.55, but neither 012 nor 12.555. */
  amount: /^(0|[1-9]\d*)(\.\d{1,2})?$/,
  count: /^[1-9]\d*$/,
}

/** A Chinese keyboard types "50。5" or "５０". */
export const plainFigures = (typed: string): string =>
  typed.replace(/。/g, '.').replace(/[－-９]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0))

/** For a field that was left: takes the figure as a number, or takes back what is none and says so. */
export const keepExact =
  (value: Ref<Amount | null>, kind: keyof typeof EXACT = 'amount', refusal = '请输入正确格式的金额') =>
  (): void => {
    const text = plainFigures(String(value.value ?? ''))
    if (!text) return
    const fits = EXACT[kind].test(text)
    value.value = fits ? Number(text) : ''
    if (!fits) tell(refusal)
  }

/** What is no number, a lone "-" for instance, goes when its field is left, and so does a point with nothing behind it. */
export function figure(amount: Amount | null): Amount | null {
  if (!Number.isFinite(Number(amount))) return ''
  return typeof amount === 'string' ? amount.replace(/\.$/, '') : amount
}

/** What becomes of an amount when its field is left: two decimals at most. */
export function rounded(entered: Amount | null): Amount | null {
  const amount = figure(entered)
  const text = String(amount ?? '')
  if (!text) return amount
  return text.slice(text.lastIndexOf('.') + 1).length > 2 ? Math.round(Number(text) * 100) / 100 : amount
}
