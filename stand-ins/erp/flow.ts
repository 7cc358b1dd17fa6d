import type { Answers } from '../answers.ts'

export const flow: Answers = {}
