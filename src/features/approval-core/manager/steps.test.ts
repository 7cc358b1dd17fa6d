import { expect, test } from 'vitest'
import type { FlowStep } from '@/clients/erp/types'
import { isComplete, namesOf, summaryOf } from './approve-steps'

const step = (own: Partial<FlowStep>, ...names: string[]): FlowStep => ({
  id: 1,
  title: '审批人',
  oper_type: 1,
  state: 0,
  users: names.map((name, id) => ({ id: id + 1, name })),
  ...own,
})

test.each([
  [step({ user_type: 1, confirm_type: 1 }, '甲', '乙'), '2个指定成员依次会签(审批)'],
  [step({ user_type: 1, confirm_type: 1 }, '甲'), '1个指定成员会签(审批)'],
  [step({ user_type: 2, confirm_type: 2, oper_type: 3 }), '主管或签(抄送)'],
])('%o is announced as %s', (one, words) => expect(summaryOf(one)).toBe(words))

test('the names of the last step stand side by side', () => {
  expect([false, true].map((isLast) => namesOf(step({}, '甲', '乙'), isLast))).toEqual(['甲 -> 乙', '甲 + 乙'])
})

test('an approval needs members, a copy none', () => {
  expect([step({ oper_type: 3 }), step({}, '甲')].map((one) => isComplete([one]))).toEqual([true, true])
  expect(isComplete([step({}, '甲'), step({})])).toBe(false)
})
