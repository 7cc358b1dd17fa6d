import type { Answers } from '../answers.ts'

export const forms: Answers = {}
