import { addDays } from '@/utils/date-format'

/** The thirty days before today, with days of one digit as the service takes them here: "2024-05-9". */
export function headerWindow(today: Date): { begin: string; end: string } {
  const [begin, end] = [-30, 0].map((days) => addDays(today, days).replace(/-0(?=\d$)/, '-')) as [string, string]
  return { begin, end: `${end} 23:59:59` }
}
