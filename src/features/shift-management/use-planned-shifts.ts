import { computed, type Ref, shallowRef } from 'vue'
import { LineStatsCommandClient, type TripQuery } from '@/clients/dispatch/line-stats'
import type { DispatchTripRecord } from '@/clients/dispatch/records'
import { answered } from '@/clients/erp/request'
import { openScreen } from '@/shell/navigation'
import { onShow } from '@/shell/screen'
import { useSharedState } from '@/shell/shared-state'
import { tell, tellMissing } from '@/shell/tell'
import { type PagedList, pageOf, usePagedList } from '@/widgets/lists'
import { withWait } from '@/widgets/wait'
import { groupTrips, type LineTripGroup, type ShiftGroupMode, shiftGroupMode, type TripsOf } from './trip-groups'

export interface PlannedShifts {
  mode: Ref<ShiftGroupMode>
  groups: Ref<readonly LineTripGroup[]>
  list: PagedList<DispatchTripRecord>
  /** Looks trips up; the screen is covered for `atMost` milliseconds. */
  ask(query: TripQuery, of: TripsOf, atMost?: number): Promise<void>
  /** Opens the list of a group's trips. */
  open(path: string, Linename: string, trips: readonly DispatchTripRecord[]): void
}

/** The trips looked up last, grouped as the display settings say. */
export function usePlannedShifts(): PlannedShifts {
  const shared = useSharedState()
  const mode = shallowRef<ShiftGroupMode>(2)
  let query: TripQuery
  let longest: number
  const of = shallowRef<TripsOf>('driver')

  const list = usePagedList<DispatchTripRecord>({
    more: 'never',
    // None may stand under a wrong name or day.
    question: () => query,
    async load() {
      // Many vehicles take the service longer than anything else.
      const reply = await withWait(answered(LineStatsCommandClient.get_dispatch_info(query)), longest, '请稍后...')
      if (!reply) tellMissing()
      return pageOf(reply, ({ items }) => items)
    },
    onRefused(words) {
      list.rows = []
      tell(words)
    },
  })
  // The settings may have changed.
  onShow(() => void (mode.value = shiftGroupMode()))

  return {
    mode,
    list,
    groups: computed(() => groupTrips(list.rows, mode.value, of.value)),
    async ask(next, whose, atMost = 3000) {
      query = next
      of.value = whose
      longest = atMost
      await list.reload()
    },
    open(path, title, trips) {
      shared.PlannedShift = { idChars: trips.map(({ AId }) => AId).join() }
      // The days that the trips were looked up for; the screen may name others by now.
      void openScreen(path, { title, startTime: query.begin_time, endTime: query.end_time })
    },
  }
}
