import { expect, test, vi } from 'vitest'
import { useServerValue } from './server-value'

test('a slow answer isn’t given up because it is asked for once more, and counts only once', async () => {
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
  await new Promise((resolve) => setTimeout(resolve, 10))
  expect([await value.ensureCurrent(), await first]).toEqual([undefined, undefined])
  expect([asked, hours]).toEqual([3, [2]])
})

test('a submit doesn’t wait in silence for hours that are long in coming, and has them the next time', async () => {
  vi.useFakeTimers()
  const hours: number[] = []
  const slow = async () => {
    await new Promise((resolve) => setTimeout(resolve, 15_000))
    return { head: { result: 200, describle: '' }, context: 2 }
  }
  const value = useServerValue(
    () => ({}),
    slow,
    (answer) => void hours.push(answer),
  )
  void value.run()
  const submit = value.ensureCurrent()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await submit).toBe('网络异常,请稍后重试')
  await vi.advanceTimersByTimeAsync(5000)
  expect([await value.ensureCurrent(), hours]).toEqual([undefined, [2]])
  vi.useRealTimers()
})
