import { dayCountInclusive, minutesBetween } from '@/utils/date-format'

/** Hours from one moment, "2024-03-05 08:30", to a later one: "9.50"; nothing when it isn't later. */
export const hoursBetween = (start: string, end: string): string | undefined =>
  end > start ? (minutesBetween(start, end) / 60).toFixed(2) : undefined

/** Exact to the cent, "75.00": half a cent goes up, also where the product of two binary numbers lies just below it. */
export const payOf = (hours: string, perHour: unknown): string =>
  (Math.round(Number((Number(hours) * Number(perHour) * 100).toPrecision(15))) / 100).toFixed(2)

interface HalfDay {
  day: string
  /** 1 morning, 2 afternoon. */
  half: number
}
/** Days from half day to half day, both counted; nothing when there are none. */
export function daysBetween(start: HalfDay, end: HalfDay): number | undefined {
  const days = dayCountInclusive(start.day, end.day) - (start.half === 2 ? 0.5 : 0) - (end.half === 1 ? 0.5 : 0)
  return days > 0 ? days : undefined
}
