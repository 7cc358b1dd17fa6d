import { expect, test } from 'vitest'
import { oneAtATime } from './latest'

test('a second call waits for the end of the first, also when that fails', async () => {
  const ends: ((good: boolean) => void)[] = []
  const save = oneAtATime((text: string) => new Promise((good, bad) => void ends.push((well) => (well ? good(text) : bad(text)))))
  const first = save('a')
  expect(await save('b')).toBeUndefined()
  ends[0]?.(false)
  await expect(first).rejects.toBe('a')
  const third = save('c')
  ends[1]?.(true)
  expect(await third).toBe('c')
  expect(ends).toHaveLength(2)
})
