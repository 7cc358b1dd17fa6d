import type { Answers } from '../answers.ts'

/** What the finance forms ask besides the form itself. */
export const financeForms: Answers = {}
