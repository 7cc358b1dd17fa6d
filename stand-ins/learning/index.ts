import type { Answers } from '../answers.ts'

/** The learning service. */
export const learningAnswers: Answers = {
  get_user_info: () => ({ data: { integral: 320 } }),
}
