import { AccidentApi } from '@/clients/erp/accident'
import { DocumentApi } from '@/clients/erp/document'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered, type ErpReply } from '@/clients/erp/request'
import { type HostCache, writeHostCache } from '@/clients/host/cache'
import { SignalDom } from '@/clients/hub'
import { isOk, sameId } from '@/clients/reply'
import { writeSetting } from '@/clients/settings'
import { signedInUser, storedLogin } from '@/clients/user'
import { hasLeft } from './last-user'

/** Nothing for a refused or failed call: a list that the phone app has is better than none. */
async function contextOf<T>(call: Promise<ErpReply<T>>): Promise<T | undefined> {
  const reply = await answered(call)
  return isOk(reply) ? reply.context : undefined
}

function keep<Key extends keyof HostCache>(key: Key, list: HostCache[Key] | undefined): void {
  if (list) writeHostCache(key, list)
}

const whole = { page_index: 1, page_size: 9999 }

/** By the code with which the hub names what has changed. */
const RELOAD: Record<string, () => Promise<void>> = {
  2: async () => keep('ERP_CarTree', await contextOf(RepairRecordApi['DataBase/GetVehicleTree']())),
  4: async () => {
    keep('ERP_DeptTree', await contextOf(DocumentApi['OrganizationManager/GetDeptTree']()))
    const roots = await contextOf(FlowFormApi['DataBase/GetDeptEmpTree']({ is_contain_emp: true, show_all: true }))
    keep('ERP_PersonTree', roots?.[0])
  },
  5: async () => {
    const persons = (await contextOf(RepairRecordApi['SysPerson/GetListByApp']()))?.list
    keep('ERP_AllPersonList', persons)
    keep(
      'ERP_DriverList',
      persons?.filter(({ is_driver }) => sameId(is_driver, 1)),
    )
  },
  6: async () => keep('ERP_LineList', (await contextOf(AccidentApi['LineManage/List']({ name: '', ...whole })))?.list),
  7: async () => keep('ERP_CarList', (await contextOf(AccidentApi['VehicleManager/GetCarInfo'](whole)))?.list),
}

/** Keeps the lists that the phone app holds for all screens in step with the server. Before a login there is nothing to do. */
export async function keepMasterData(): Promise<void> {
  const user = await signedInUser()
  if (!user?.access_token || hasLeft()) return
  if (!storedLogin()) writeSetting('UserInfo', JSON.stringify(user))
  void RELOAD[7]?.()
  if (await SignalDom.connect(user.access_token)) SignalDom.on('UpdateRedis', ({ msg }) => void RELOAD[msg]?.())
}
