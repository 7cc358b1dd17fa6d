import { expect, test } from 'vitest'
import type { PaperQuestionRecord } from '@/clients/learning'
import { scorePaper } from './exam-rules'

const paper = (...right: string[]) => right.map((right_answer, question_id) => ({ question_id, right_answer }) as PaperQuestionRecord)

test.each([
  ['all of three right is 99.99', ['A', 'B', 'C'], [[0], [1], [2]], '99.99', 3],
  ['all of six right is 100.02', ['A', 'A', 'A', 'A', 'A', 'A'], [[0], [0], [0], [0], [0], [0]], '100.02', 6],
  ['the order of several doesn’t matter', ['A,C'], [[2, 0]], '100.00', 1],
  ['one of several missing', ['A,C,D'], [[0, 2]], '0.00', 0],
  ['one too many', ['A,C'], [[0, 2, 3]], '0.00', 0],
  ['no answer is wrong, also where nothing is right', ['', 'A'], [[], []], '0.00', 0],
] as const)('%s', (_, right, sheet, score, rightCount) => {
  expect(scorePaper(paper(...right), sheet)).toMatchObject({ score, rightCount })
})

test('answers go out as places from 1, in the order of choosing', () => {
  expect(scorePaper(paper('A,C', 'B'), [[2, 0], []]).questionDetail).toEqual([
    { questionID: 0, seq: '3,1' },
    { questionID: 1, seq: '' },
  ])
})
