import type { Answers } from '../answers.ts'

/** Revenue by line, vehicle and day. */
export const revenue: Answers = {}
