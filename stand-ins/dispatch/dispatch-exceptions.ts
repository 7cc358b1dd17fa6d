import type { Answers } from '../answers.ts'

/** What went wrong with trips, and what was done about it. */
export const dispatchExceptions: Answers = {}
