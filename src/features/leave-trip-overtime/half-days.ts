import { h } from 'vue'
import type { Field } from '@/features/approval-core/fields'
import HalfDayField from './HalfDayField.vue'

/** From one half day to another, both included: 1 is a morning, 2 an afternoon. */
interface HalfDaySpan {
  start_date: string
  end_date: string
  start_time: number
  end_time: number
}

export const halfName = (half: number): string => (Number(half) === 1 ? '上午' : '下午')

/** Whether a span ends before it begins. */
export function endsEarly({ start_date, end_date, start_time, end_time }: HalfDaySpan): boolean {
  const [first, last] = [start_date.slice(0, 10), end_date.slice(0, 10)]
  return last < first || (last === first && end_time < start_time)
}

/** Both ends of a span. `write` puts a chosen day as the service wants it. */
export const spanFields = (form: HalfDaySpan, write: (day: string) => string, onChanged: () => void, atOnce = true): Field[] =>
  (['start', 'end'] as const).map(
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
