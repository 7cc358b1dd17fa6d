import type { Answers } from '../answers.ts'

/** Attendance groups, clock records and the balance of leave. */
export const attendance: Answers = {}
