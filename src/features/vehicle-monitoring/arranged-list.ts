import { type ShallowRef, shallowRef } from 'vue'
import { useSharedState } from '@/shell/shared-state'
import { type FilterRecord, filterVehicles, NO_FILTER, type SortRecord, sortVehicles } from './arrange'
import { sortSetting } from './monitor-settings'
import type { LiveVehicle } from './vehicle-state'

export interface ArrangedList {
  shown: ShallowRef<readonly LiveVehicle[]>
  filter: ShallowRef<FilterRecord>
  take(fresh: readonly LiveVehicle[]): void
  filterBy(filter: FilterRecord): void
  sortBy(sort: SortRecord): void
}

/** The vehicles of the last answer as the user wants to see them. */
export function useArrangedList(): ArrangedList {
  const shared = useSharedState()
  const filter = shallowRef(NO_FILTER)
  const shown = shallowRef<readonly LiveVehicle[]>([])
  let all = shown.value
  let sort = sortSetting()

  function filterBy(wanted: FilterRecord) {
    filter.value = wanted
    shown.value = sortVehicles(filterVehicles(all, wanted), sort)
  }
  return {
    shown,
    filter,
    filterBy,
    take(fresh) {
      all = shown.value = sortVehicles(fresh, sort)
      // The filter confirmed last holds for all monitoring screens of this page.
      if (shared.MapScreen) filterBy(shared.MapScreen)
    },
    sortBy(wanted) {
      const isWhole = shown.value === all
      sort = wanted
      shown.value = sortVehicles(shown.value, sort)
      if (isWhole) all = shown.value
    },
  }
}
