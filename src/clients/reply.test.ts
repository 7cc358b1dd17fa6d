import { expect, test } from 'vitest'
import { complete, describle, isOk } from './reply'

test.each<[string, object | undefined, boolean, string]>([
  ['a command', { content: { result: '200', describle: '保存成功' } }, true, '保存成功'],
  ['a refused command under a good head', { head: { result: 200, describle: '成功' }, content: { result: '500' } }, false, '操作失败'],
  ['a good command under another head', { head: { result: 0 }, content: { result: 200 } }, true, ''],
  ['the learning service', { head: { result: 200, describle: '好' }, content: { data: [] } }, true, '好'],
  ['the ERP service', { head: { result: '500', describle: '无权限' }, context: null }, false, '无权限'],
  ['a refusal without words', { head: { result: '500', describle: null } }, false, '操作失败'],
  ['a good answer without words', { head: { result: '200' } }, true, ''],
  ['an answer that holds nothing', {}, false, '操作失败'],
  ['a lost command', { failed: true, status: 0 }, false, ''],
  ['no answer', undefined, false, ''],
])('%s', (_, reply, ok, words) => {
  expect([isOk(reply), describle(reply)]).toEqual([ok, words])
})

test('a good reply without what is needed counts as refused, a refused one keeps its words', () => {
  const say = (result: string, context: { user?: object } | null) => ({
    head: { result, describle: '操作成功' },
    context: context as { user: object },
  })
  const words = (reply: ReturnType<typeof say>) => {
    const checked = complete(reply, ({ context }) => context.user)
    return isOk(checked) || describle(checked)
  }
  expect([say('200', { user: {} }), say('200', {}), say('200', null), say('500', null)].map(words)).toEqual([
    true,
    '操作失败',
    '操作失败',
    '操作成功',
  ])
})
