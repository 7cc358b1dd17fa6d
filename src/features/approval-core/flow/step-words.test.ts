import { expect, test } from 'vitest'
import { type Edition, runtimeConfig } from '@/clients/runtime-config'
import { stepWords } from './step-words'

test.each<[Edition, string, string | number, string, number, string]>([
  ['manager', '审批人', '1', '甲', 0, '甲   (待审核)'],
  ['manager', '审批人', 0, '甲乙', 4, '甲 ,乙 ,   ()'],
  ['manager', '审批人', 3, '甲乙丙', 5, '甲等2人   (已同意)'],
  ['manager', '发起人', 3, '甲', 0, '甲   '],
  ['manager', '发起人', 8, '甲', 0, '甲   (撤销)'],
  ['manager', '抄送人', 3, '甲', 2, '甲   '],
  ['enterprise', '审批人', 0, '甲', 0, '甲   (未知)'],
  ['enterprise', '审批人', 7, '甲乙', 1, '甲 、乙    ()'],
  ['enterprise', '抄送人', 3, '甲乙丙丁戊', 1, '甲 、乙 、丙 、丁 、戊等4人   '],
  ['enterprise', '抄送人', 3, '甲乙丙丁戊己', 1, '甲 、乙 、丙 、丁 、己等5人   '],
  ['enterprise', '抄送人', 3, '甲乙', 5, '乙等1人   '],
  ['enterprise', '发起人', 8, '甲', 0, '甲   '],
  ['enterprise', '发起人', 3, '甲', 1, '甲   (已同意)'],
])('%s: %s in state %s, %s in place %i: %j', (edition, title, state, names, at, words) => {
  runtimeConfig.edition = edition
  const users = [...names].map((name, id) => ({ id, name }))
  expect(stepWords({ id: 1, title, state, users, oper_type: 1 } as never, at).replace(/\u00a0/g, ' ')).toBe(words)
})
