import type { Answers } from '../answers.ts'

/** Lines as passengers know them: stations and the vehicles between them. */
export const lineSketch: Answers = {}
