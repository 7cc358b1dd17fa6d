import { h } from 'vue'
import { tell } from '@/shell/tell'
import type { Field } from '@/widgets/fields'
import HalfDayField from './HalfDayField.vue'

/** From one half day to another, both included: 1 is a morning, 2 an afternoon. */
interface HalfDaySpan {
  start_date: string
  end_date: string
  start_time: number
  end_time: number
}

/** The service says 1 in more than one way, and something else for every afternoon. */
export const halfOf = (code: unknown): number => (Number(code) === 1 ? 1 : 2)
export const halfName = (code: unknown): string => (halfOf(code) === 1 ? '上午' : '下午')

/** Whether a span ends before it begins. */
function endsEarly({ start_date, end_date, start_time, end_time }: HalfDaySpan): boolean {
  const [first, last] = [start_date.slice(0, 10), end_date.slice(0, 10)]
  return last < first || (last === first && end_time < start_time)
}

interface SpanRules {
  /** A chosen day as the service wants it. */
  write(day: string): string
  /** Both ends are known. */
  count(): unknown
  /** They make no sense together. */
  clear(): void
  /** Whether turned wheels count before they are confirmed. */
  atOnce?: boolean
}

/** Both ends of a span. */
export function spanFields(form: HalfDaySpan, { write, count, clear, atOnce = true }: SpanRules): Field[] {
  function onChanged() {
    if (!form.start_date || !form.end_date) return
    if (!endsEarly(form)) return void count()
    tell('开始时间必须小于结束时间')
    clear()
  }
  return (['start', 'end'] as const).map(
    (edge) => () =>
      h(HalfDayField, {
        label: edge === 'start' ? '开始时间' : '结束时间',
        atOnce,
        day: form[`${edge}_date`].slice(0, 10),
        half: form[`${edge}_time`],
        'onUpdate:day': (day: string) => void (form[`${edge}_date`] = day && write(day)),
        'onUpdate:half': (half: number) => void (form[`${edge}_time`] = half),
        onChanged,
      }),
  )
}
