import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { rowsOf } from '@/clients/erp/types'
import { askHostBriefly } from '@/clients/host'
import { isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { writeSetting } from '@/clients/settings'
import { untilItComes } from '@/shell/missing'
import { useSharedState } from '@/shell/shared-state'
import { listOf } from '@/utils/list-of'

export const phoneHasLists = (): boolean => byEdition({ enterprise: true, manager: false, dispatch: false })

/** True when they have come, here and below. */
export async function loadPersons(): Promise<boolean> {
  const reply = await answered(RepairRecordApi['SysPerson/GetListByApp']())
  const persons = isOk(reply) ? listOf(reply.context?.list) : []
  if (!persons.length) return false
  useSharedState().userinfo_List = [...persons]
  writeSetting('EmployeUserData', JSON.stringify(persons))
  return true
}
export async function loadVehicles(): Promise<boolean> {
  const reply = await answered(RepairRecordApi['VehicleManager/GetVehicleInfo']())
  const vehicles = isOk(reply) ? rowsOf(reply.context) : []
  if (vehicles.length) useSharedState().carinfoList = vehicles
  return vehicles.length > 0
}

/** Persons and vehicles among which the form lets the user choose. In the enterprise edition the phone app keeps the vehicles. */
export function keepFormLists(): void {
  untilItComes(loadPersons)
  if (!phoneHasLists()) untilItComes(loadVehicles)
  else
    void askHostBriefly('native_GetAPPInfo', 'ERP_DriverList').then((text) => {
      // The service knows the latest changes.
      if (text && !useSharedState().userinfo_List.length) writeSetting('EmployeUserData', text)
    })
}
