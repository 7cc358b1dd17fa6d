import type { Answers } from '../answers.ts'

/** Trips as they were driven. */
export const shiftManagement: Answers = {}
