import type { Answers } from '../answers.ts'

/** Mileage by line, vehicle and driver. */
export const mileage: Answers = {}
