import { expect, test, vi } from 'vitest'
import { confirmed } from './confirm'
import { storedOnce } from './stored-once'

vi.mock('./confirm', () => ({ confirmed: vi.fn() }))

// A save can be heard or refused; the answer gets lost on its way back (stored), or the save on its way there (lost).
test.each([
  ['is there once, as it was saved last', '东门 stored, 南门 heard', '西门 南门'],
  ['is new when it never arrived', '东门 lost, 东门 heard', '西门 东门'],
  ['stays one while its corrections get lost', '东门 stored, 东门 lost, 南门 stored, 北门 heard', '西门 北门'],
  ['is looked for as it was sent last', '北门 lost, 东门 stored, 南门 heard', '西门 南门'],
  ['is new after a refusal', '东门 refused, 东门 heard', '西门 东门'],
  ['is new beside the same one of before', '西门 lost, 南门 heard', '西门 南门'],
  ['is found beside the same one of before', '西门 stored, 南门 heard', '西门 南门'],
])('a new record %s', async (_what, saves, expected) => {
  const records = [{ i_id: 1, text: '西门' }]
  const store = storedOnce(async (sent: string) => ({ rows: records.filter(({ text }) => text === sent) }))
  for (const [text = '', outcome = ''] of saves.split(', ').map((save) => save.split(' ')))
    await store(text, async (own) => {
      const record = records.find(({ i_id }) => i_id === own)
      if (record && /heard|stored/.test(outcome)) record.text = text
      else if (/heard|stored/.test(outcome)) records.push({ i_id: records.length + 1, text })
      return /heard|refused/.test(outcome) ? {} : undefined
    })
  expect(records.map(({ text }) => text).join(' ')).toBe(expected)
})

test('a new record goes out though no list comes; whether an equal one is it, the user decides then', async () => {
  const find = vi
    .fn()
    .mockResolvedValueOnce({ refused: '' })
    .mockResolvedValue({ rows: [{ i_id: 1 }] })
  const store = storedOnce(find)
  const send = vi.fn().mockResolvedValue(undefined)
  await store('西门', send)
  expect(send).toHaveBeenCalledTimes(1)
  vi.mocked(confirmed).mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  await store('西门', send)
  expect(send).toHaveBeenCalledTimes(1)
  await store('西门', send)
  expect(send.mock.calls).toEqual([[undefined], [undefined]])
})
