import type { Answers } from '../answers.ts'
import { account } from './account.ts'
import { featureLists } from './features.ts'
import { monitoring } from './monitoring.ts'
import { overviews } from './overviews.ts'
import { statistics } from './statistics.ts'
import { trips } from './trips.ts'

/** The dispatch command service: one file for each business area. */
export const commandAnswers: Answers = { ...account, ...featureLists, ...monitoring, ...overviews, ...statistics, ...trips }
