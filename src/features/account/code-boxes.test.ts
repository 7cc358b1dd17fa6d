import { expect, test } from 'vitest'
import { currentBox, spreadInput } from './code-boxes'
import { passwordFault } from './recovery/recovery'

const boxes = (text: string) => [...text].map((character) => character.replace('_', ''))

test.each([
  ['______', 0, '123456', '123456'],
  ['12____', 2, '3456', '123456'],
  ['______', 0, '12 34 5678', '123456'],
  ['______', 2, '345', '__345_'],
  ['1_____', 1, ' ', '1_____'],
])('%s, into box %i comes %j: %s', (before, at, typed, after) => {
  expect(spreadInput(boxes(before), at, typed)).toEqual(boxes(after))
})

test.each([
  ['1_3___', 1],
  ['123456', 5],
])('in %s the cursor stands in box %i', (text, at) => expect(currentBox(boxes(text))).toBe(at))

test.each([
  ['', '', { title: '请输入新密码' }],
  ['abcdefg', '', { title: '请再次输入新密码' }],
  ['abcdefg', 'abc', { message: '密码输入不一致' }],
  ['abcde', 'abcde', { message: '请设置6-20位密码' }],
  ['abcdef', 'abcdef', undefined],
])('new password %j, again %j', (password, repeated, fault) => expect(passwordFault(password, repeated)).toEqual(fault))
