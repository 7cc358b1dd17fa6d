import type { ExamAnswer, ExamRecord, PaperQuestionRecord } from '@/clients/learning'

const LETTERS = 'ABCDEFGH'
/** Places of the options, from 0, that letters name, with commas or without. */
export const placesOf = (letters: string | null | undefined): number[] =>
  [...(letters ?? '')].map((letter) => LETTERS.indexOf(letter)).filter((place) => place >= 0)

export const isSingle = ({ kind_name }: PaperQuestionRecord): boolean => kind_name === '单选题' || kind_name === '判断题'

const isRight = (chosen: readonly number[], right: readonly number[]) =>
  chosen.length === right.length && chosen.every((place) => right.includes(place))

/** What the learner has chosen for each question, in the order of choosing. */
export type Sheet = readonly (readonly number[])[]

/** Each question counts the same, to a hundredth of a point: all right may be a little more or less than 100. */
export function scorePaper(questions: readonly PaperQuestionRecord[], sheet: Sheet) {
  const rightCount = questions.filter(({ right_answer }, at) => sheet[at]?.length && isRight(sheet[at], placesOf(right_answer))).length
  const hundredths = Math.round(10_000 / questions.length) * rightCount
  const questionDetail: ExamAnswer[] = questions.map(({ question_id }, at) => ({
    questionID: question_id,
    seq: (sheet[at] ?? []).map((place) => place + 1).join(),
  }))
  return { score: (hundredths / 100).toFixed(2), questionDetail, rightCount }
}

/** 1 has yet to begin, 2 can be taken, 3 to 5 have been: failed, passed, ended. */
export const EXAM_STATES: Record<number, [label: string, tone: string]> = {
  1: ['未开始', 'is-orange'],
  2: ['未答题', 'is-orange'],
  3: ['未通过', 'is-grey'],
  4: ['已通过', 'is-green'],
  5: ['已结束', 'is-grey'],
}
export const wasTaken = ({ state }: ExamRecord): boolean => Number(state) > 2
export const hasEnded = (state: unknown): boolean => Number(state) >= 5
