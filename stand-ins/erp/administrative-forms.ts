import type { Answers } from '../answers.ts'

/** What the administrative forms ask besides the form itself. */
export const administrativeForms: Answers = {}
