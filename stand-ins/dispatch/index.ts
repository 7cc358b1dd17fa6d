import type { Answers } from '../answers.ts'
import { account } from './account.ts'
import { monitoring } from './monitoring.ts'
import { statistics } from './statistics.ts'

/** The dispatch command service: one file for each business area. */
export const commandAnswers: Answers = { ...account, ...monitoring, ...statistics }
