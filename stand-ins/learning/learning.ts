import type { Answers } from '../answers.ts'

/** Study plans, exams and points. */
export const learning: Answers = {
  get_user_info: () => ({ data: { integral: 320 } }),
}
