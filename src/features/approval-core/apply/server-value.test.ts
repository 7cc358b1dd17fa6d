import { expect, test, vi } from 'vitest'
import type { ErpReply } from '@/clients/erp/request'
import { useServerValue } from './server-value'

test('a slow answer isn’t given up because it is asked for once more, and counts only once', async () => {
  vi.useFakeTimers()
  let asked = 0
  const hours: number[] = []
  const slow = async () => {
    asked++
    await new Promise((resolve) => setTimeout(resolve, 20))
    return { head: { result: 200, describle: '' }, context: 2 }
  }
  const value = useServerValue(
    () => ({}),
    slow,
    (answer) => void hours.push(answer),
  )
  void value.run()
  const first = value.ensureCurrent()
  await vi.advanceTimersByTimeAsync(10)
  const second = value.ensureCurrent()
  await vi.advanceTimersByTimeAsync(20)
  expect([await second, await first]).toEqual([undefined, undefined])
  expect([asked, hours]).toEqual([3, [2]])
  vi.useRealTimers()
})

test('a submit goes on with the answer that was asked for before it', async () => {
  vi.useFakeTimers()
  const slow = () => new Promise<ErpReply<number>>((come) => setTimeout(come, 8000, { head: { result: 200, describle: '' }, context: 2 }))
  const value = useServerValue(() => ({}), slow, vi.fn())
  const isDone = vi.fn()
  void value.run()
  await vi.advanceTimersByTimeAsync(5000)
  void value.ensureCurrent().then(isDone)
  await vi.advanceTimersByTimeAsync(3000)
  expect(isDone).toHaveBeenCalled()
  vi.useRealTimers()
})

test.each([200, 500])(
  'a submit doesn’t wait in silence for hours that are long in coming, and has them the next time: the answer before said %i',
  async (before) => {
    vi.useFakeTimers()
    const hours: number[] = []
    const results = [before]
    const slow = async () => {
      const result = results.pop() ?? 200
      if (result === 200) await new Promise((resolve) => setTimeout(resolve, 15_000))
      return { head: { result, describle: '' }, context: 2 }
    }
    const value = useServerValue(
      () => ({}),
      slow,
      (answer) => void hours.push(answer),
    )
    void value.run()
    await vi.advanceTimersByTimeAsync(0)
    const submit = value.ensureCurrent()
    await vi.advanceTimersByTimeAsync(10_000)
    expect(await submit).toBe('网络异常,请稍后重试')
    await vi.advanceTimersByTimeAsync(5000)
    expect(hours).toEqual([2])
    expect(await value.ensureCurrent()).toBeUndefined()
    vi.useRealTimers()
  },
)
