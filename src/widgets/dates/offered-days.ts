/** The wheels of all forms turn from the first of these days to the last. */
export const OFFERED_DAYS = { min: new Date(2022, 1, 1), max: new Date(2030, 1, 1) }
