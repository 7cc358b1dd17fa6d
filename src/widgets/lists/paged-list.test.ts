import { describe, expect, test } from 'vitest'
import { answered, ErpFailure } from '@/clients/erp/request'
import { type PagedListOptions, pageOf, usePagedList } from './paged-list'

type Options = Partial<PagedListOptions<number>>

/** A server with `rows` numbered rows. */
const serve = (rows: number, total?: number) => async (page: number, size: number) => ({
  rows: Array.from({ length: rows }, (_, i) => i + 1).slice((page - 1) * size, page * size),
  total,
})

describe('another page is asked for', () => {
  // After each pull the rows held, until a pull asks for nothing any more.
  test.each<[string, Options, number[]]>([
    ['while the total exceeds the rows', { more: 'total', size: 10, load: serve(25, 25) }, [10, 20, 25]],
    ['never on a full page that is all there is', { more: 'total', size: 10, load: serve(10, 10) }, [10]],
    ['while all pages came full', { more: 'fullPages', size: 7, load: serve(14) }, [7, 14, 14]],
    [
      'while rows held reach what the rule counts, whatever the page brings',
      { more: 'fullPages', size: 8, load: (page) => serve(18)(page, 10) },
      [10, 18, 18],
    ],
    ['until a page is short', { more: 'shortPage', size: 10, load: serve(17) }, [10, 17]],
    ['until a page is empty', { more: 'emptyPage', size: 10, load: serve(7) }, [7, 7]],
    ['by a device-side filter over all rows', { more: 'shortPage', size: 10, load: serve(20), keep: (row) => row > 18 }, [2, 2]],
    ['and takes the place of the last', { more: 'shortPage', size: 10, load: serve(12), pages: 'replace' }, [10, 2]],
  ])('%s', async (_name, options, held) => {
    let asked = 0
    const seen: number[] = []
    const list = usePagedList<number>({
      more: 'total',
      ...options,
      load(page, size) {
        asked++
        return (options.load ?? serve(0))(page, size)
      },
    })
    await list.reload()
    for (let before = 0; asked > before; await list.next()) {
      before = asked
      seen.push(list.rows.length)
    }
    expect(seen).toEqual(held)
    expect(list.atEnd).toBe(true)
  })
})

test('a filter that keeps nothing reads twenty pages at a go, and stops when another question is asked', async () => {
  let asked = 0
  let wanted = 0
  const list = usePagedList<number>({
    more: 'shortPage',
    // It takes no heed of page numbers.
    load() {
      asked++
      return serve(10)(1, 10)
    },
    keep: (row) => row === wanted,
  })
  for (const pages of [20, 40]) {
    expect(await (list.page ? list.next() : list.reload())).toBe(true)
    expect([asked, list.rows.length, list.ended, list.waiting]).toEqual([pages, 0, false, ''])
  }
  const first = list.reload()
  wanted = 3
  expect([await list.reload(), await first]).toEqual([true, false])
  expect([asked, list.rows]).toEqual([42, [3]])
})

test('a refused page is asked for again, and the rows stay', async () => {
  const asked: number[] = []
  const told: string[] = []
  const list = usePagedList<number>({
    more: 'total',
    load: async (page, size) => (asked.push(page) === 2 ? { refused: '服务繁忙' } : serve(30, 30)(page, size)),
    onRefused: (words) => told.push(words),
  })
  await list.reload()
  expect(await list.next()).toBe(false)
  expect([list.rows.length, list.ended, list.refused]).toEqual([10, false, '服务繁忙'])
  expect(await list.next()).toBe(true)
  expect(asked).toEqual([1, 2, 2])
  expect(list.rows.length).toBe(20)
  expect(told).toEqual(['服务繁忙'])
})

test.each([
  ['ends', 10, [1, 1]],
  ['empties', 0, [1, 1, 1]],
] as const)('a refused reload that %s the list', async (refusal, rows, pages) => {
  const asked: number[] = []
  const list = usePagedList<number>({
    more: 'total',
    refusal,
    load: async (page, size) => (asked.push(page) === 2 ? { refused: '服务繁忙' } : serve(30, 30)(page, size)),
  })
  await list.reload()
  await list.reload()
  expect(list.rows.length).toBe(rows)
  await list.next()
  expect(asked).toEqual(pages)
})

test.each([
  ['the same', 20, 3],
  ['another', 0, 1],
])('while %s question is asked, and when its answer gets lost, %i rows stand, and the next page is %i', async (next, rows, page) => {
  let question = 'the same'
  let lost = false
  const pages: number[] = []
  const list = usePagedList<number>({
    more: 'total',
    question: () => question,
    async load(asked, size) {
      if (lost) return { refused: '' }
      pages.push(asked)
      return serve(30, 30)(asked, size)
    },
  })
  await list.reload()
  await list.next()
  question = next
  lost = true
  const asking = list.reload()
  expect(list.rows.length).toBe(rows)
  await asking
  expect(list.rows.length).toBe(rows)
  lost = false
  await list.next()
  expect([pages, list.rows.length]).toEqual([[1, 2, page], rows + 10])
})

test('a lost page ends no list: the next pull asks for it again', async () => {
  const asked: number[] = []
  const list = usePagedList<number>({
    more: 'shortPage',
    refusal: 'ends',
    load: async (page, size) => (asked.push(page) === 2 ? { refused: '' } : serve(13)(page, size)),
  })
  await list.reload()
  await list.next()
  await list.next()
  expect([asked, list.rows.length]).toEqual([[1, 2, 2], 13])
})

test('a late page of an earlier question is dropped, and one page is asked for at a time', async () => {
  const answers: ((rows: number[]) => void)[] = []
  const list = usePagedList<number>({ more: 'always', load: () => new Promise((resolve) => answers.push((rows) => resolve({ rows }))) })
  const first = list.reload()
  expect(await list.next()).toBe(false)
  const second = list.reload()
  answers[1]?.([2])
  expect(await second).toBe(true)
  answers[0]?.([1])
  expect(await first).toBe(false)
  expect([list.rows, list.waiting, answers.length]).toEqual([[2], '', 2])
})

test.each<[string, () => Promise<object>, object]>([
  ['a page of a command', async () => ({ content: { result: '200', items: [1, 2] } }), { rows: [1, 2], refused: undefined }],
  ['no rows where a list belongs', async () => ({ content: { result: '200', items: {} } }), { rows: [], refused: undefined }],
  ['a refusing command', async () => ({ content: { result: '500', describle: '服务繁忙' } }), { rows: [], refused: '服务繁忙' }],
  ['a lost command', async () => ({ failed: true, status: 0 }), { rows: [], refused: '' }],
  ['a command that rejects', () => Promise.reject(new ErpFailure(0, '')), { rows: [], refused: '' }],
])('%s is borne', async (_, call, shows) => {
  type Reply = { content: { result: string; items: number[] } }
  for (const asking of [call, () => answered(call())]) {
    const load = async () => pageOf((await asking()) as Reply | undefined, ({ items }) => items)
    const list = usePagedList<number>({ more: 'shortPage', load })
    await list.reload()
    expect(list).toMatchObject({ ...shows, waiting: '' })
  }
})
