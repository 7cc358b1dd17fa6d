import { shallowRef } from 'vue'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { rowsOf, type VehicleRecord } from '@/clients/erp/types'
import { readHostCache } from '@/clients/host/cache'
import { isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { useSharedState } from '@/shell/shared-state'
import { listOf } from '@/utils/list-of'

/** The vehicles that can be reported: in the enterprise edition as the phone app keeps them, else as the list has left them. */
export function useReportVehicles() {
  const vehicles = shallowRef<readonly VehicleRecord[]>(useSharedState().carinfoList)
  async function load() {
    const kept = listOf(await readHostCache('ERP_CarList'))
    if (kept.length) return void (vehicles.value = kept)
    const reply = await answered(RepairRecordApi['VehicleManager/GetVehicleInfo']())
    if (isOk(reply)) vehicles.value = rowsOf(reply.context)
  }
  const askAgain = byEdition({ enterprise: () => void load(), manager: () => {}, dispatch: () => {} })
  askAgain()
  return { vehicles, askAgain }
}
