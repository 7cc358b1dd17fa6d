import { expect, test } from 'vitest'
import type { ProgramQuestionRecord, StudyProgramRecord } from '@/clients/learning'
import { atTheEnd, checkPoints, clockText, judge, questionPoints, watchedText } from './study-rules'

const NOW = new Date(2024, 2, 5, 12)
const video = (own: Partial<StudyProgramRecord>) =>
  ({ playKind: 0, checkTime: 10, videoTime: 37, playTime: 0, finishTime: '2024/3/31 23:59:59', ...own }) as StudyProgramRecord
const question = (own: Partial<ProgramQuestionRecord>) => ({ second: 30, kind: 0, right_answer: 'A', ...own }) as ProgramQuestionRecord

test('faces are checked at every interval; what lies behind the recorded position counts as passed', () => {
  expect(checkPoints(video({ playTime: 700 })).map(({ node, checked }) => [node, checked])).toEqual([
    [600, true],
    [1200, false],
    [1800, false],
    [2400, false],
  ])
  expect(checkPoints(video({ checkTime: -1 }))).toEqual([])
})

test.each([
  ['an unfinished one with checks is completed', {}, 'complete'],
  ['one without checks that reports its end too', { checkTime: -1 }, 'complete'],
  ['one that reports nothing begins again', { checkTime: 0 }, 'loop'],
  ['so does a finished one', { playKind: '1' }, 'loop'],
  ['and one of an expired plan', { finishTime: '2024/3/1 23:59:59' }, 'loop'],
  ['but without checks it stops', { finishTime: '2024/3/1 23:59:59', checkTime: -1 }, 'stop'],
] as const)('at the end: %s', (_, own, follows) => {
  expect(atTheEnd(video(own), NOW)).toBe(follows)
})

test.each([
  ['one letter', { kind: 0, right_answer: 'B' }, 'B', true],
  ['several in any order', { kind: 1, right_answer: 'A,C' }, 'CA', true],
  ['one too few', { kind: 1, right_answer: 'A,C' }, 'A', false],
  ['one too many', { kind: 1, right_answer: 'AC' }, 'ABC', false],
  ['none of several is wrong', { kind: 1, right_answer: 'AC' }, '', false],
  ['true or false goes by its text', { kind: 2, right_answer: '正确' }, '正', true],
  ['nothing chosen yet', { kind: 2, right_answer: '正确' }, '', undefined],
] as const)('an answer: %s', (_, own, letters, right) => {
  const chosen = [...letters].map((answer_seq) => ({ answer_seq, answer_name: answer_seq === '正' ? '正确' : answer_seq }))
  expect(judge(question(own), chosen)).toBe(right)
})

test('questions behind the position are answered, those that can’t be answered are left out', () => {
  const unanswerable = [{ kind: 9 }, { right_answer: '' }, { right_answer: null as never }].map(question)
  const asked = questionPoints([question({}), ...unanswerable, question({ second: 60 })], 45)
  expect(asked.map(({ time, checked }) => [time, checked])).toEqual([
    [31, true],
    [61, false],
  ])
})

test('times as text', () => {
  expect([0, 3599, 3600, 3605].map(clockText)).toEqual(['00:00', '59:59', '01:00:00', '01:00:05'])
  expect([0, 75, 3725].map(watchedText)).toEqual(['00分00秒', '01分15秒', '01时02分05秒'])
})
