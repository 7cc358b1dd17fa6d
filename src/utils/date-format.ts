/** A moment as records hold it: a Date, milliseconds, a text such as "2024-3-5" or "2024/03/05 08:30:00", or nothing. */
export type Moment = Date | number | string | null | undefined

const DATE_TEXT = /^\s*(\d{4})[-/](\d{1,2})[-/](\d{1,2})(?:[T\s]+(\d{1,2}):(\d{1,2})(?::(\d{1,2})(?:\.\d+)?)?\s*(Z|[+-]\d{2}:?\d{2})?)?\s*$/

/** Minutes by which a time zone is ahead of UTC: 480 for "+08:00" or "+0800", 0 for "Z". */
function minutesAhead(zone: string): number {
  const digits = Number(zone.replace(':', '')) || 0
  return Math.trunc(digits / 100) * 60 + (digits % 100)
}

/** Web views disagree on what the built-in parser makes of these texts, so they are read here: as local time when they name no zone. */
function read(moment: Moment): Date | undefined {
  if (typeof moment !== 'string') {
    const date = new Date(moment ?? Number.NaN)
    return Number.isNaN(Number(date)) ? undefined : date
  }
  const [, ...parts] = DATE_TEXT.exec(moment) ?? []
  const zone = parts[6]
  const [year = 0, month = 0, day = 0, hours = 0, minutes = 0, seconds = 0] = parts.map((part) => Number(part ?? 0))
  const date = new Date(year, month - 1, day)
  if (!year || date.getMonth() !== month - 1 || date.getDate() !== day) return undefined
  if (zone) return new Date(Date.UTC(year, month - 1, day, hours, minutes - minutesAhead(zone), seconds))
  date.setHours(hours, minutes, seconds)
  return date
}

const two = (number: number) => String(number).padStart(2, '0')

/** The local day that a text names, at midnight; nothing when it names none. */
export function parseDay(text: string | null | undefined): Date | undefined {
  const date = read(text)
  return date && new Date(date.getFullYear(), date.getMonth(), date.getDate())
}

/** "2024-03-05"; '' when there is no date, here and below. */
export function formatDate(moment: Moment): string {
  const date = read(moment)
  return date ? `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}` : ''
}

/** "14:05:09" */
export function formatTime(moment: Moment): string {
  const date = read(moment)
  return date ? [date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':') : ''
}

/** "2024-03-05 14:05:09" */
export const formatDateTime = (moment: Moment): string => `${formatDate(moment)} ${formatTime(moment)}`.trim()
/** "2024-03-05 14:05" */
export const formatDateMinute = (moment: Moment): string => formatDateTime(moment).slice(0, 16)
export const nowDateTime = (): string => formatDateTime(new Date())

/** The day `days` later (earlier when negative), "2024-05-01", or "2024-5-1" where a service or a label wants it plain. */
export function addDays(moment: Moment, days: number, form: 'padded' | 'plain' = 'padded'): string {
  const date = read(moment)
  if (!date) return ''
  const later = formatDate(new Date(date.getFullYear(), date.getMonth(), date.getDate() + days))
  return form === 'plain' ? later.replace(/-0/g, '-') : later
}

/** The moment `minutes` later (earlier when negative), "2024-03-05 14:05:09". */
export const addMinutes = (moment: Moment, minutes: number): string => formatDateTime(Number(read(moment)) + minutes * 60_000)

/** Month from 1 to 12. */
export const daysInMonth = (year: number, month: number): number => new Date(year, month, 0).getDate()

/** First and last second of the month: "2022/1/1 00:00:00" and "2022/1/31 23:59:59". */
export function monthRange(moment: Moment): [start: string, end: string] {
  const [year = 0, month = 0] = formatDate(moment).split('-').map(Number)
  return [`${year}/${month}/1 00:00:00`, `${year}/${month}/${daysInMonth(year, month)} 23:59:59`]
}

/** Whether a day has begun (today has), or a moment of a day has gone by. */
export function isPast(text: string, now = new Date()): boolean {
  const date = read(text)
  return date !== undefined && (text.includes(':') ? date < now : date <= now)
}

export const weekdayName = (moment: Moment): string => {
  const day = read(moment)?.getDay()
  return day === undefined ? '' : `星期${'日一二三四五六'[day]}`
}

const minuteOfDay = (time: string) => {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return 60 * hours + minutes
}

/** Minutes by which time of day `a` is later than `b`; seconds don't count. */
export const clockMinutesDiff = (a: string, b: string): number => minuteOfDay(a) - minuteOfDay(b)

/** Minutes between two moments. One that has begun counts when `second` is the earlier one, and doesn't when it is the later one. */
export const minutesBetween = (first: Moment, second: Moment): number =>
  Math.abs(Math.floor((Number(read(second)) - Number(read(first))) / 60_000))

/** Where the clock stands to a time window of today: 1 before, 2 within, 3 after it; nothing exactly on a bound. */
export function clockWindowState(start: string, end: string, now = new Date()): 1 | 2 | 3 | undefined {
  const today = formatDate(now)
  const [from, to] = [read(`${today} ${start}`), read(`${today} ${end}`)]
  if (!from || !to) return undefined
  if (now > to) return 3
  if (now > from && now < to) return 2
  return now < from ? 1 : undefined
}

/** Days of a period with both its ends; 0 when it ends before it starts. */
export function dayCountInclusive(start: string, end: string): number {
  const [first, last] = [parseDay(start), parseDay(end)]
  // Rounded, as a day is an hour shorter or longer where clocks change.
  return first && last ? Math.max(0, Math.round((Number(last) - Number(first)) / 86_400_000) + 1) : 0
}
