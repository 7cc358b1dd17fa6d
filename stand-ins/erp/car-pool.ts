import type { Answers } from '../answers.ts'

/** Company cars and who uses them. */
export const carPool: Answers = {}
