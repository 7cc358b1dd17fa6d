import { useRoute } from 'vue-router'
import { LineStatsCommandClient } from '@/clients/dispatch/line-stats'
import type { DispatchTripRecord, Period } from '@/clients/dispatch/records'
import { isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { onLateStore, onShow } from '@/shell/screen'
import { useSharedState } from '@/shell/shared-state'
import { answeredOrTold, tell } from '@/shell/tell'
import { type PagedList, pageOf, usePagedList } from '@/widgets/lists'
import { withWait } from '@/widgets/wait'
import type { TripListRules } from './trip-lists'
import { filterTrips, type StatusFilterEntry, savedStatuses, statusKey } from './trip-status'

export interface TripList {
  list: PagedList<DispatchTripRecord>
  /** Ids of the group's trips, joined by ",", whether the filter shows them or not. */
  ids: () => string
  /** The days for which the group was looked up. */
  period: () => Period
  /** The first trip that has come. */
  first: () => DispatchTripRecord | undefined
  filterBy: (statuses: readonly StatusFilterEntry[]) => void
}

/** The trips of the group that was tapped among the planned shifts, narrowed by their state. */
export function useTripList(rules: TripListRules): TripList {
  const { fits } = rules
  const route = useRoute()
  const shared = useSharedState()
  const text = (key: string) => String(route.query[key] ?? '')
  const ids = (): string => shared.PlannedShift?.idChars ?? ''
  const period = () => ({ begin_time: text('startTime'), end_time: text('endTime') })

  let statuses: readonly StatusFilterEntry[] = []
  let trips: readonly DispatchTripRecord[] = []
  const shown = () => (fits ? filterTrips(trips, statuses, fits) : trips)

  async function ask() {
    const group = { dispatch_list: ids(), ...period() }
    // An empty group has no trips; asked for none, the service might send all.
    if (!group.dispatch_list) return { rows: [] }
    if (fits) return pageOf(await answeredOrTold(LineStatsCommandClient.get_dispatch_info(group)), ({ items }) => items)
    const type = statusKey(statuses)
    const asked = type || rules.namesAll ? { ...group, type } : group
    const reply = await answeredOrTold(LineStatsCommandClient.get_dispatch_info_erp(asked))
    if (isOk(reply) && !reply.content.list && !reply.content.items) tell('没有此状态数据')
    return pageOf(reply, ({ list, items }) => list ?? items)
  }

  const asks = newestOnly()
  const list = usePagedList<DispatchTripRecord>({
    more: 'total',
    size: rules.size ?? Number.MAX_SAFE_INTEGER,
    async load(page, size) {
      if (page === 1) {
        const isNewest = asks()
        const answer = await withWait(ask(), rules.atMost, '请稍后')
        if ('refused' in answer) return answer
        if (isNewest()) trips = answer.rows
      }
      const rows = shown()
      return { rows: rows.slice((page - 1) * size, page * size), total: rows.length }
    },
    onRefused: tell,
  })
  /** Trips of another group or state mustn't stand under its name, not even while the new ones are on their way. */
  function empty() {
    trips = []
    Object.assign(list, { rows: [], total: 0 })
  }

  let group = ''
  onShow(() => {
    if (fits) statuses = savedStatuses(rules)
    const { begin_time, end_time } = period()
    const next = [ids(), begin_time, end_time].join()
    if (next !== group) empty()
    group = next
    void list.reload()
  })
  onLateStore(() => void list.reload())

  return {
    list,
    ids,
    period,
    first: () => trips[0],
    filterBy(chosen) {
      statuses = chosen
      if (fits) {
        const rows = shown()
        Object.assign(list, { rows, total: rows.length })
      } else {
        empty()
        void list.reload()
      }
    },
  }
}
