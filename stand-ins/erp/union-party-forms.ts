import type { Answers } from '../answers.ts'

/** What the forms of union and party ask besides the form itself. */
export const unionPartyForms: Answers = {}
