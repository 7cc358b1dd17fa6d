import type { Answers } from '../answers.ts'

/** Audit records and what they are based on. */
export const audits: Answers = {}
