import type { Answers } from '../answers.ts'

/** Official documents and their way through the company. */
export const documents: Answers = {}
