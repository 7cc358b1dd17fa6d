/** A line's name without its directions, 上行 and 下行. */
export const stripDirection = <T extends string | null | undefined>(name: T): T => name?.replace(/[上下]行/g, '') as T

/** Brackets for a name written from top to bottom. */
export const verticalBrackets = (name: string): string => name.replace(/[（([]/g, '  ︵  ').replace(/[）)\]]/g, '  ︶  ')

const MARKS = ['[东]', '[南]', '[西]', '[北]', '【东】', '【南】', '【西】', '【北】', '【】']

/** The direction mark that a station's name holds, '' without one. A mark left half typed counts too. */
export function directionMark(name: string): string {
  if (name.includes(' [ 东 ] ')) return '[东]'
  const whole = MARKS.find((mark) => name.includes(mark))
  if (whole) return whole
  if (name.includes('】')) return '【】'
  return ['[]', '[', ']'].find((mark) => name.includes(mark)) ?? ''
}
