import { expect, test } from 'vitest'
import type { DocumentListItem } from '@/clients/erp/document'
import { dateLine, headline, personLine } from './document-words'

const item = (own: Partial<DocumentListItem>) => own as DocumentListItem

test.each([
  ['sent', { post_name: '赵敏', created_name: '王建国' }, 0, '赵敏提交的发文审批'],
  ['received, by nobody', {}, 1, '提交的收文审批'],
  ['one’s own', { flow_title: '节日值班安排' }, 2, '节日值班安排'],
  ['copied', { register_name: '赵敏', doc_name: '通知' }, 3, '赵敏提交的通知审批'],
  ['copied, by nobody', { doc_name: '通知' }, 3, '通知审批'],
])('headline: %s', (_, own, tab, text) => {
  expect(headline(item(own), tab)).toBe(text)
})

test.each([
  ['the day it was sent', { created_date: 'a', document_date: 'b' }, 0, 'enterprise', ['发文日期:', 'a']],
  ['the day it came', { accept_date: 'a', document_date: 'b' }, 1, 'enterprise', ['来文日期:', 'a']],
  ['its own day elsewhere', { created_date: 'a', document_date: 'b' }, 2, 'enterprise', ['日期:', 'b']],
  ['an empty one at last', {}, 2, 'enterprise', ['发文日期:', '']],
  ['the manager’s order', { created_date: 'a', posy_time: 'c' }, 1, 'manager', ['发文日期:', 'c']],
  ['and no line', {}, 0, 'manager', undefined],
] as const)('date: %s', (_, own, tab, edition, line) => {
  expect(dateLine(item(own), tab, edition)).toEqual(line)
})

test('whoever created it goes before its writer', () => {
  expect(personLine(item({ created_name: '王', post_name: '赵' }))).toEqual(['创建人:', '王'])
  expect(personLine(item({}))).toBeUndefined()
})
