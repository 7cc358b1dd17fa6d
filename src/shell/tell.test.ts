import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ErpFailure, type ErpReply } from '@/clients/erp/request'
import { alerted, answeredOrTold, tell } from './tell'

const said: string[] = []
vi.mock('vant', () => ({
  showToast: ({ message }: { message: string }) => void said.push(message),
  showDialog: ({ message }: { message: string }) => void said.push(message),
}))
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const fails = (status: number, text: string, told = false) => Promise.reject(Object.assign(new ErpFailure(status, text), { told }))

test.each<[string, () => Promise<object>, string[]]>([
  ['a reply, also a refusing one', async () => ({ head: { result: '500', describle: '无权限' } }), []],
  ['a failure that the user knows of', () => fails(401, '登录失效', true), []],
  ['a failure that nobody has told', () => fails(400, '参数有误'), ['参数有误']],
  ['a lost ERP answer', () => fails(0, ''), ['网络异常,请稍后重试']],
  ['a lost command', async () => ({ failed: true, status: 403 }), ['网络异常,请稍后重试']],
  ['an answer that never comes', () => new Promise(() => {}), ['网络异常,请稍后重试']],
])('%s says no more than the user needs', async (_, call, words) => {
  said.length = 0
  const reply = answeredOrTold(call() as Promise<ErpReply>)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(Boolean(await reply)).toBe(_.startsWith('a reply'))
  expect(said).toEqual(words)
})

test('a call that may take longer is waited for', async () => {
  said.length = 0
  const reply = answeredOrTold(new Promise<object>((resolve) => setTimeout(resolve, 100_000, {})), 125_000)
  await vi.advanceTimersByTimeAsync(100_000)
  expect(await reply).toEqual({})
  expect(said).toEqual([])
})

test('nothing opens without words', async () => {
  said.length = 0
  tell('')
  await alerted('')
  await alerted('已保存', { title: '提示' })
  expect(said).toEqual(['已保存'])
})
