import type { Answers } from '../answers.ts'

/** Repair reports, repair orders and parts. */
export const repairs: Answers = {}
