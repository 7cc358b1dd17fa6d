import type { Entries } from './entry.ts'
import { lists } from './lists.ts'

/** One file for each folder of widgets. */
export const entries: Entries = { ...lists }
