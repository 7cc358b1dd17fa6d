import { computed, shallowRef } from 'vue'
import type { VehicleRecord } from '@/clients/erp/types'
import { phoneHasLists, readHostCache } from '@/clients/host/cache'
import { untilItComes } from '@/shell/missing'
import { useSharedState } from '@/shell/shared-state'
import { listOf } from '@/utils/list-of'
import { loadVehicles } from './form-lists'

/** The vehicles that can be reported: in the enterprise edition as the phone app keeps them, else as the service tells them. */
export function useReportVehicles() {
  const shared = useSharedState()
  const kept = shallowRef<readonly VehicleRecord[]>([])
  untilItComes(async () => {
    if (phoneHasLists()) kept.value = listOf(await readHostCache('ERP_CarList'))
    return kept.value.length > 0 || shared.carinfoList.length > 0 || loadVehicles()
  })
  return computed(() => (kept.value.length ? kept.value : (shared.carinfoList as readonly VehicleRecord[])))
}
