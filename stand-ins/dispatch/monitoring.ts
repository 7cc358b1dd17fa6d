import type { Answers } from '../answers.ts'

export const monitoring: Answers = {}
