/** The wheels of all forms turn from the first of these days to the last. */
export const OFFERED_DAYS = { min: new Date(2022, 1, 1), max: new Date(2030, 1, 1) }

/** The moments that a record of something past may have: until today ends. */
export function pastMoments(now = new Date()): { min: Date; max: Date } {
  const endOfToday = new Date(now.getFullYear(), now.getMonth(), now.getDate(), 23, 59)
  return { min: new Date(2020, 0, 1), max: new Date(Math.max(Number(new Date(2025, 10, 1)), Number(endOfToday))) }
}
