import { type Answers, joined } from '../answers.ts'
import { learning } from './learning.ts'

/** The learning service. */
export const learningAnswers: Answers = joined(learning)
