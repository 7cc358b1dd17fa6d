import type { Answers } from '../answers.ts'

/** Timetables and who drives when. */
export const scheduling: Answers = {}
