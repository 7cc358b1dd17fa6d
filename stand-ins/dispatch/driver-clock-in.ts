import type { Answers } from '../answers.ts'

/** A driver’s own clock records. */
export const driverClockIn: Answers = {}
