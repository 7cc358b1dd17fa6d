const NONE: readonly never[] = []

/** What came as a list; anything else, missing or broken, is an empty one. */
export const listOf = <T>(value: readonly T[] | null | undefined): readonly T[] => (Array.isArray(value) ? value : NONE)
