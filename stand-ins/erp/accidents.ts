import type { Answers } from '../answers.ts'

/** Accidents and their files. */
export const accidents: Answers = {}
