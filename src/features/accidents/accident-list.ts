import { shallowRef } from 'vue'
import { AccidentApi, type AccidentQuery, type AccidentRecord, type AccidentSummaryQuery } from '@/clients/erp/accident'
import { answered, atMost, type ErpReply } from '@/clients/erp/request'
import type { Amount, DictionaryItem, Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { NOBODY } from '@/clients/user'
import { confirmed } from '@/shell/confirm'
import { type FlagKey, leaveFlag, readFlag, takeFlag } from '@/shell/flags'
import { newestOnly, within } from '@/shell/latest'
import { untilItComes } from '@/shell/missing'
import { openScreen } from '@/shell/navigation'
import { useSharedState } from '@/shell/shared-state'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { useDays } from '@/widgets/dates/use-days'
import { askDictionary } from '@/widgets/fields/dictionary'
import { type PagedList, pageOf, usePagedList } from '@/widgets/lists'
import { withWait } from '@/widgets/wait'
import type { Period } from './accident-query'

/** The last week, unless the user chose other days and hasn't left the list since. */
export function usePeriod(...keys: [start: FlagKey, end: FlagKey] | []) {
  const [start, end] = keys
  const { days: period, moveOn } = useDays(-7)
  const stored = start && end && readFlag(start)
  if (stored) period.value = [stored, readFlag(end)]
  return {
    ...{ period, moveOn },
    choosePeriod(chosen: Period) {
      period.value = chosen
      keys.forEach((key, at) => void leaveFlag(key, chosen[at]))
    },
    forgetPeriod: () => keys.forEach(takeFlag),
  }
}

/**
 * `moveOn` is that of the period in the query.
 * `findDriver` tells whose accidents these are; without it everybody's. While nobody can be named, nobody's are asked for.
 */
export const useAccidentList = (moveOn: () => void, query: () => AccidentQuery, findDriver?: () => Promise<Id | undefined>) =>
  usePagedList<AccidentRecord>({
    more: 'shortPage',
    refusal: 'ends',
    question() {
      moveOn()
      return query()
    },
    async load(page_index, page_size) {
      const driver = await findDriver?.()
      if (findDriver && !driver) return { refused: NOBODY }
      const asked = AccidentApi['AccidentManage/List']({ ...query(), ...(driver && { i_driver_id: [driver] }), page_index, page_size })
      // No longer than the screen is covered: after that the list says that no answer came.
      return pageOf(await withWait(answered(atMost(30_000, asked))))
    },
    onRefused: (words) => tell(words, 1500, 'fail'),
  })

/** Asks for figures above a list. Those that didn't come are asked for again by whoever pulls it; else a pull leaves them alone. */
export function useFigures<Query, Found>(call: (query: Query) => Promise<ErpReply<Found>>, take: (found: Found) => void) {
  const ask = newestOnly()
  let again: (() => Promise<void>) | undefined
  untilItComes(async () => {
    await again?.()
    return false
  })
  return async function load(query: Query): Promise<void> {
    const isNewest = ask()
    again = undefined
    const heard = answered(call(query)).then((reply) => {
      if (isNewest() && isOk(reply)) take(reply.context)
      return isOk(reply)
    })
    // Figures that are long in coming may be lost. When they do come, they count.
    const came = await within(30_000, heard)
    if (isNewest() && !came) again = () => load(query)
  }
}

/** The six figures of a question; none until it is answered. The same question leaves them when it gets no answer. */
export function useSummary() {
  const counts = shallowRef<readonly Amount[]>([])
  const load = useFigures(AccidentApi['AccidentAnalysis/GetAccidentSummary'], (figures) => {
    const found = listOf(figures)
    counts.value = Array.from({ length: 6 }, (_, at) => found[at]?.count || 0)
  })
  let shown = ''
  function summarise(query: AccidentSummaryQuery) {
    const asked = JSON.stringify(query)
    if (asked !== shown) counts.value = []
    shown = asked
    return load(query)
  }
  return { counts, summarise }
}

/** The entries of "事故责任", which narrow the list. */
export function useDuties() {
  const duties = shallowRef<readonly DictionaryItem[]>([])
  untilItComes(async () => {
    const tables = await askDictionary('accident-zr')
    if (typeof tables === 'string') return tables
    duties.value = tables[0]
    return true
  })
  return duties
}

/** `type` 1 to read, 2 to correct. */
export function openAccident(accident: AccidentRecord, type: 1 | 2, path = '/accident-detail'): void {
  useSharedState().detailItem = accident
  void openScreen(path, { type })
}

const REMOVALS = {
  1: ['删除', 'AccidentManage/BatchDelete'],
  2: ['作废', 'AccidentManage/InvalidAccident'],
} as const
/**
 * Deletes (1) or voids (2) an accident if the user is sure, and tells whether its list is to be read anew.
 * Without an answer it may be gone all the same: then the rows stay until others come.
 */
export async function removed({ i_id }: AccidentRecord, kind: 1 | 2, list: PagedList<AccidentRecord>): Promise<boolean> {
  const [deed, endpoint] = REMOVALS[kind]
  if (!(await confirmed({ title: '提示', message: `是否确认${deed}?`, confirmButtonText: '确定' }))) return false
  const reply = await withWait(answeredOrTold(AccidentApi[endpoint]({ context: [i_id] })))
  if (isOk(reply)) {
    list.clear()
    tell('操作成功')
  } else tell(describle(reply), 1500, 'fail')
  return !reply || isOk(reply)
}
