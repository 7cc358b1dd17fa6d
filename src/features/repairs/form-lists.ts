import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered } from '@/clients/erp/request'
import { rowsOf } from '@/clients/erp/types'
import { askHostBriefly } from '@/clients/host'
import { isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { writeSetting } from '@/clients/settings'
import { useSharedState } from '@/shell/shared-state'
import { listOf } from '@/utils/list-of'

/** Persons and vehicles among which the form lets the user choose. In the enterprise edition the phone app keeps the vehicles. */
export function keepFormLists(): void {
  const shared = useSharedState()
  const phoneHasLists = byEdition({ enterprise: true, manager: false, dispatch: false })
  let persons = ''
  const keep = (text: string) => text && writeSetting('EmployeUserData', text)
  // The service knows the latest changes.
  if (phoneHasLists) void askHostBriefly('native_GetAPPInfo', 'ERP_DriverList').then((text) => persons || keep(text))
  void answered(RepairRecordApi['SysPerson/GetListByApp']()).then((reply) => {
    if (!isOk(reply)) return
    shared.userinfo_List = [...listOf(reply.context?.list)]
    persons = JSON.stringify(shared.userinfo_List)
    keep(persons)
  })
  if (!phoneHasLists)
    void answered(RepairRecordApi['VehicleManager/GetVehicleInfo']()).then((reply) => {
      if (isOk(reply)) shared.carinfoList = rowsOf(reply.context)
    })
}
