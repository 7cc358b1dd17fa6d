import type { Answers } from '../answers.ts'

export const statistics: Answers = {}
