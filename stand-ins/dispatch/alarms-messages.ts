import type { Answers } from '../answers.ts'

/** Vehicle alarms and appeals against them. */
export const alarmsMessages: Answers = {}
