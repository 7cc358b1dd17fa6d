import type { Answers } from '../answers.ts'

/** Company announcements. */
export const announcements: Answers = {}
