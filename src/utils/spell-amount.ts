export const DIGITS = '零壹贰叁肆伍陆柒捌玖'
const PLACES = ['', '拾', '佰', '仟']
const GROUPS = ['', '万', '亿', '兆']
export const DECIMALS = '角分毫厘'

/** An amount below 1e15 in Chinese capitals: 1001.5 → 壹仟零壹元伍角. */
export function spellAmount(value: number): string {
  const [whole = '', decimals = ''] = String(Math.abs(value)).split('.')
  const cents = [...decimals.slice(0, DECIMALS.length)].map((digit, at) =>
    digit === '0' ? '' : DIGITS[Number(digit)] + (DECIMALS[at] ?? ''),
  )
  const text = (whole === '0' ? '' : `${spellWhole(whole)}元`) + cents.join('') + (decimals ? '' : '整')
  return (value < 0 ? '负 ' : '') + (text.length > 1 ? text : '零元整')
}

function spellWhole(digits: string): string {
  let text = ''
  let zeros = 0
  for (const [at, digit] of [...digits].entries()) {
    const place = digits.length - 1 - at
    if (digit === '0') zeros++
    else {
      text += (zeros ? '零' : '') + DIGITS[Number(digit)] + PLACES[place % 4]
      zeros = 0
    }
    if (place % 4 === 0 && zeros < 4) text += GROUPS[place / 4]
  }
  return text
}
