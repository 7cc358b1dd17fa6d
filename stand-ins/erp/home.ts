import type { Answers } from '../answers.ts'

export const home: Answers = {}
