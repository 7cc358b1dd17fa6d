import type { Answers } from '../answers.ts'

/** The learning service. */
export const learningAnswers: Answers = {}
