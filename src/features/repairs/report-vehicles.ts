import { computed, shallowRef } from 'vue'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { rowsOf, type VehicleRecord } from '@/clients/erp/types'
import { readHostCache } from '@/clients/host/cache'
import { isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { useSharedState } from '@/shell/shared-state'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'

/** The vehicles that can be reported: in the enterprise edition as the phone app keeps them, else as the list has left them. */
export function useReportVehicles() {
  const shared = useSharedState()
  const own = shallowRef<readonly VehicleRecord[]>([])
  const vehicles = computed(() => (own.value.length ? own.value : (shared.carinfoList as readonly VehicleRecord[])))
  async function load() {
    const kept = listOf(await readHostCache('ERP_CarList'))
    if (kept.length) return void (own.value = kept)
    const reply = await answered(RepairRecordApi['VehicleManager/GetVehicleInfo']())
    if (isOk(reply)) own.value = rowsOf(reply.context)
  }
  const phoneHasLists = byEdition({ enterprise: true, manager: false, dispatch: false })
  if (phoneHasLists) void load()
  return { vehicles, askAgain: () => void (phoneHasLists && withWait(load())) }
}
