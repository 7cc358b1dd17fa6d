import type { Answers } from '../answers.ts'

/** Stations, collected and corrected on the spot. */
export const stationManagement: Answers = {}
