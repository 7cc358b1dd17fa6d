import { getCurrentInstance, shallowReactive } from 'vue'
import type { CommandFailure } from '@/clients/dispatch/command'
import { ErpFailure, type ErpPage, type ErpReply, toldFailures } from '@/clients/erp/request'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { useLeaving } from '@/shell/screen'
import { tellMissing } from '@/shell/tell'
import { listOf } from '@/utils/list-of'

interface Page<T> {
  rows: readonly T[]
  /** Rows of all pages, as the server counts them. */
  total?: number
}
/** A page that didn't come, and the server's words about it. */
interface Refused {
  refused: string
}

interface Loaded {
  /** Rows held, of all pages so far. */
  held: number
  /** Rows that the last page brought. */
  came: number
  page: number
  size: number
  total: number
}

/** When another page may exist after a good one. */
const MORE = {
  total: ({ total, held }: Loaded) => total > held,
  fullPages: ({ held, page, size }: Loaded) => held >= page * size,
  shortPage: ({ came, size }: Loaded) => came >= size,
  emptyPage: ({ came }: Loaded) => came > 0,
  always: () => true,
  never: () => false,
}

/** Read for the first row that `keep` lets through, then the user pulls for more: there may be thousands, or a service without an end. */
const PAGES_AT_A_GO = 20

export interface PagedListOptions<T> {
  /** `total`: while it exceeds the rows held; `fullPages`: while they fill all pages; `shortPage`, `emptyPage`: until one comes. */
  more: keyof typeof MORE
  /** Rows of a full page. */
  size?: number
  load(page: number, size: number): Promise<Page<T> | Refused>
  /** Whether a later page comes after the rows shown or in their place. */
  pages?: 'append' | 'replace'
  /** Rows to show; the rule for another page counts them all. */
  keep?(row: T): boolean
  /** Whether every reload empties the list at once, not only one with another `question`. */
  emptyAtOnce?: boolean
  /** What is asked for, but for the page: rows that answered another question go at once. */
  question?(): unknown
  /** After a refused page: may it be asked for again, is the list at its end, or does a refused first page also take the rows away? */
  refusal?: 'goesOn' | 'ends' | 'empties'
  /** Tells the user why a page was refused. Without it the words are told only where rows stay. */
  onRefused?(words: string): void
}

export interface PagedList<T> {
  rows: readonly T[]
  total: number
  /** The page that came last; 0 until the first has come. */
  page: number
  /** No further page is asked for until the next reload. */
  ended: boolean
  /** The user has asked for more and learnt that there is none. */
  atEnd: boolean
  waiting: '' | 'first' | 'next'
  /** The server's words when it refused the page asked for last. */
  refused: string | undefined
  /** Begins again with the first page; true when it came. */
  reload(): Promise<boolean>
  /** The next page; false when it brought nothing new. */
  next(): Promise<boolean>
  /** Empty as at first: nothing is asked for, and what still comes is dropped. */
  clear(): void
}

/** How many rows there are, for a line above them; nobody knows until an answer has come. */
export const countOf = ({ rows, waiting, refused }: PagedList<unknown>, all = rows.length): number | string =>
  all || (waiting || refused !== undefined ? '--' : 0)

type Rows<T> = readonly T[] | null | undefined

/** What an ERP reply with a page of rows holds, or the server's refusal; a lost answer is a refusal without words. */
export function pageOf<T>(reply: ErpReply<ErpPage<T> | null> | undefined): Page<T> | Refused
/** The same of a command or of the learning service: `pageOf(reply, ({ items }) => items)`. */
export function pageOf<C, T>(reply: { content: C } | CommandFailure | undefined, rowsIn: (content: C) => Rows<T>): Page<T> | Refused
export function pageOf<C, T>(
  reply: { context?: ErpPage<T> | null; content?: C } | undefined,
  rowsIn?: (content: C) => Rows<T>,
): Page<T> | Refused {
  if (!isOk(reply)) return { refused: describle(reply) }
  if (rowsIn) return { rows: listOf(reply.content && rowsIn(reply.content)) }
  return { rows: listOf(reply.context?.list), total: reply.context?.total }
}

/** Rows that come page by page. One page is asked for at a time; one that belongs to an earlier `reload` is dropped. */
export function usePagedList<T>(options: PagedListOptions<T>): PagedList<T> {
  const { more, size = 10, pages = 'append', keep, emptyAtOnce, question, refusal = 'goesOn', onRefused } = options
  const ask = newestOnly()
  // The tests of its rules have no screen.
  const stillHere = getCurrentInstance() ? useLeaving().stillHere : () => true
  /** The question that the rows answer. */
  let answered = ''
  let held = 0
  /** Where the rows end: those that outlive a lost reload go on from there. */
  let reached = { page: 0, ended: false }

  /** How many rows came; nothing when the page was refused or a newer question was asked meanwhile. */
  async function load(page: number): Promise<number | undefined> {
    const isNewest = ask()
    const toldBefore = toldFailures.count
    const asked = page === 1 ? (JSON.stringify(question?.()) ?? '') : answered
    if (page === 1 && asked !== answered) Object.assign(list, { rows: [], total: 0 })
    list.waiting = page === 1 ? 'first' : 'next'
    let reply: Page<T> | Refused
    try {
      reply = await options.load(page, size)
    } catch (error) {
      if (!(error instanceof ErpFailure)) throw error
      reply = { refused: error.text }
    } finally {
      if (isNewest()) list.waiting = ''
    }
    if (!isNewest()) return undefined

    if ('refused' in reply) {
      list.refused = reply.refused
      // Lost is not refused: the page may still come when it is asked for again.
      list.ended = list.atEnd = refusal === 'ends' && !!reply.refused
      if (page === 1 && refusal === 'empties' && reply.refused) Object.assign(list, { rows: [], total: 0 })
      if (reply.refused && onRefused) onRefused(reply.refused)
      // Rows that stay would pass for the newest, or for all. Over another screen it would be taken for that one's.
      else if (list.rows.length && stillHere() && toldFailures.count === toldBefore) tellMissing(reply.refused)
      return undefined
    }
    answered = asked
    const came = reply.rows.length
    held = page === 1 ? came : held + came
    const shown = keep ? reply.rows.filter(keep) : reply.rows
    const total = reply.total ?? held
    const ended = !MORE[more]({ held, came, page, size, total })
    const replaces = page === 1 || (pages === 'replace' && came > 0)
    const rows = replaces ? shown : [...list.rows, ...shown]
    Object.assign(list, { rows, total, page, ended, atEnd: page > 1 && (ended || !came), refused: undefined })
    reached = { page, ended }
    // Rows of which the filter keeps none mustn't read as if there were none at all.
    return came && !rows.length && !ended && page % PAGES_AT_A_GO ? load(page + 1) : came
  }

  const empty = { rows: [], total: 0, page: 0, ended: false, atEnd: false, waiting: '', refused: undefined } as const
  const list: PagedList<T> = shallowReactive({
    ...empty,
    async reload() {
      if (emptyAtOnce) list.rows = []
      Object.assign(list, { page: 0, ended: false, atEnd: false, refused: undefined })
      return (await load(1)) !== undefined
    },
    async next() {
      if (list.waiting) return false
      const { page, ended } = list.page || !list.rows.length ? list : reached
      list.ended ||= ended
      if (list.ended) list.atEnd = true
      return !list.ended && !!(await load(page + 1))
    },
    clear() {
      ask()
      Object.assign(list, empty)
    },
  })
  return list
}
