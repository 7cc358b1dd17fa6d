import type { Answers } from '../answers.ts'

/** Where vehicles were. */
export const trackPlayback: Answers = {}
