import type { Answers } from '../answers.ts'

export const account: Answers = {}
