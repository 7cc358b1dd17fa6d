import { expect, test } from 'vitest'
import { type Edition, runtimeConfig } from '@/clients/runtime-config'
import { backAct } from './back-rules'

test.each<[Parameters<typeof backAct>[0], Edition, string, string]>([
  ['headerBack', 'enterprise', '考勤', 'closeWebView'],
  ['headerBack', 'enterprise', '请选择', 'closeSelect'],
  ['headerBack', 'enterprise', '编辑事故费用', 'close_accidentCost'],
  ['headerBack', 'manager', '编辑事故费用', 'twoStepsBack'],
  ['headerBack', 'dispatch', '事故管理', 'stepBack'],
  ['headerBack', 'enterprise', '事故编辑 ', 'stepBack'],
  ['departmentHeader', 'enterprise', '选择车辆', 'closeSelect'],
  ['departmentHeader', 'manager', '选择车辆', 'stepBack'],
  ['FormNavHead', 'enterprise', '详情', 'stepBack'],
  ['FormNavHead', 'manager', '详情', 'goBack'],
  ['DetailNavHead', 'enterprise', '详情', 'closeWebView'],
  ['DocumentNavHead', 'enterprise', '文档阅读', 'stepBack'],
  ['DocumentNavHead', 'manager', '文档阅读', 'closeWebView'],
])('the arrow of %s in the %s edition under %j', (bar, edition, title, act) => {
  runtimeConfig.edition = edition
  expect(backAct(bar, title)).toBe(act)
})
