import type { Answers } from '../answers.ts'

/** Messages of the emergency centre. */
export const alarmsMessages: Answers = {}
