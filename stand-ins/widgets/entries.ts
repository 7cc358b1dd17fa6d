import { bars } from './bars.ts'
import { charts } from './charts.ts'
import { dates } from './dates.ts'
import type { Entries } from './entry.ts'
import { fields } from './fields.ts'
import { functions } from './functions.ts'
import { lists } from './lists.ts'
import { maps } from './maps.ts'
import { search } from './search.ts'
import { trees } from './trees.ts'

/** One file for each folder of widgets. */
export const entries: Entries = { ...bars, ...charts, ...dates, ...fields, ...functions, ...lists, ...maps, ...search, ...trees }
