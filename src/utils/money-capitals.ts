import { showDialog } from 'vant'
import { DECIMALS, DIGITS, spellAmount } from './spell-amount'

const TOO_LARGE = 1e15

/** An amount in Chinese capitals: 1001.5 → 壹仟零壹元伍角. Nothing for an empty field and the number 0, 零元整 for the text "0". */
export function toChineseCapitals(amount: number | string): string {
  if (amount === '' || amount === 0) return ''
  const value = Number.parseFloat(String(amount)) || 0
  if (Math.abs(value) < TOO_LARGE) return spellAmount(value)
  void showDialog({ message: '超出最大处理数字' })
  return ''
}

const CAPITALS = /^(负\s*)?(?:([零壹贰叁肆伍陆柒捌玖拾佰仟万亿兆]+)元)?(?:整|((?:[零壹贰叁肆伍陆柒捌玖][角分毫厘])*)整?)$/
const UNITS = { 兆: 1e12, 亿: 1e8, 万: 1e4, 仟: 1000, 佰: 100, 拾: 10 }

/** The amount that `toChineseCapitals` has written; NaN for any other text. */
export function fromChineseCapitals(text: string): number {
  const parts = CAPITALS.exec(text.trim())
  if (!parts) return Number.NaN
  const [, minus, whole = '', cents = ''] = parts
  const decimals = [...DECIMALS].map((unit) => DIGITS.indexOf(cents[cents.indexOf(unit) - 1] ?? '零'))
  return Number(`${minus ? '-' : ''}${readWhole(whole)}.${decimals.join('')}`)
}

/** What stands before the largest unit is multiplied by it, what follows is added. */
function readWhole(text: string): number {
  for (const [unit, size] of Object.entries(UNITS)) {
    const at = text.lastIndexOf(unit)
    if (at >= 0) return readWhole(text.slice(0, at)) * size + readWhole(text.slice(at + 1))
  }
  return Math.max(0, DIGITS.indexOf(text.slice(-1) || '零'))
}

type Amount = number | string | null | undefined

const placesOf = (amount: number) => String(amount).split('.')[1]?.length ?? 0

/** The decimal product, 3 × 0.1 → 0.3; what is empty or no number counts as 0. */
export function multiplyAmounts(a: Amount, b: Amount): number {
  const [one, other] = [Number(a) || 0, Number(b) || 0]
  return Number((one * other).toFixed(Math.min(20, placesOf(one) + placesOf(other))))
}

/** The decimal sum, 0.1 + 0.7 → 0.8; what is empty or no number counts as 0. */
export function addAmounts(a: Amount, b: Amount): number {
  const amounts = [a, b].map((amount) => Number(amount) || 0)
  const places = Math.max(...amounts.map(placesOf))
  return Number(amounts.reduce((sum, amount) => sum + amount).toFixed(places))
}

/** The decimal sum of many. */
export const sumAmounts = (amounts: readonly Amount[]): number => amounts.reduce<number>((sum, amount) => addAmounts(sum, amount), 0)
