import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { rowsOf } from '@/clients/erp/types'
import { askHostBriefly } from '@/clients/host'
import { phoneHasLists } from '@/clients/host/cache'
import { describle, isOk } from '@/clients/reply'
import { writeSetting } from '@/clients/settings'
import { untilItComes } from '@/shell/missing'
import { useSharedState } from '@/shell/shared-state'
import { listOf } from '@/utils/list-of'

/** True when they have come, else why they haven't; here and below. */
export async function loadPersons(): Promise<true | string> {
  const reply = await answered(RepairRecordApi['SysPerson/GetListByApp']())
  if (!isOk(reply)) return describle(reply)
  const persons = [...listOf(reply.context?.list)]
  useSharedState().userinfo_List = persons
  writeSetting('EmployeUserData', JSON.stringify(persons))
  return true
}
export async function loadVehicles(): Promise<true | string> {
  const reply = await answered(RepairRecordApi['VehicleManager/GetVehicleInfo']())
  if (isOk(reply)) useSharedState().carinfoList = rowsOf(reply.context)
  return isOk(reply) || describle(reply)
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
