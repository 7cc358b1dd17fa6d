import type { Answers } from '../answers.ts'

/** Drivers’ clock records as their managers see them. */
export const attendance: Answers = {}
