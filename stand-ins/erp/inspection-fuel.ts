import type { Answers } from '../answers.ts'

/** Vehicle inspections and refuelling. */
export const inspectionFuel: Answers = {}
