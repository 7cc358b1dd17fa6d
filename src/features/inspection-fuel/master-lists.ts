import { type ShallowRef, shallowRef } from 'vue'
import { AccidentApi } from '@/clients/erp/accident'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import type { ErpReply } from '@/clients/erp/request'
import type { LineRecord, PersonRecord, VehicleRecord } from '@/clients/erp/types'
import { readHostCache } from '@/clients/host/cache'
import { describle, isOk } from '@/clients/reply'
import { storedRecord, writeSetting } from '@/clients/settings'
import { untilItComes } from '@/shell/missing'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'

type Rows<T> = T[] | { list: T[] }

/** The rows that the phone app keeps; only when there are none the service is asked. */
async function keptOrAsked<T>(kept: readonly T[] | undefined, ask: () => Promise<ErpReply<Rows<T>>>): Promise<readonly T[]> {
  if (kept?.length) return kept
  const reply = await answeredOrTold(ask())
  if (!isOk(reply)) tell(describle(reply))
  const rows = isOk(reply) ? reply.context : undefined
  return listOf(rows && 'list' in rows ? rows.list : rows)
}

/** One of these lists for a screen to choose from, asked for until there are any rows. */
export function useMasterList<T>(load: () => Promise<readonly T[]>): ShallowRef<readonly T[]> {
  const rows = shallowRef<readonly T[]>([])
  untilItComes(async () => {
    rows.value = await load()
    return rows.value.length > 0
  })
  return rows
}

/** The vehicles that can be inspected. */
export const inspectedVehicles = async (): Promise<readonly VehicleRecord[]> =>
  keptOrAsked(listOf(await readHostCache('ERP_CarList')), () => RepairRecordApi['VehicleManager/GetVehicleInfo']({ oil_type: 1 }))

/** Persons, drivers among them. The device keeps them from the first time on. */
export async function knownDrivers(): Promise<readonly PersonRecord[]> {
  const stored = listOf(storedRecord<PersonRecord[]>('EmployeUserData', []))
  if (stored.length) return stored
  const found = await keptOrAsked(listOf(await readHostCache('ERP_DriverList')), () => RepairRecordApi['SysPerson/GetListByApp']())
  if (found.length) writeSetting('EmployeUserData', JSON.stringify(found))
  return found
}

const DIESEL = '柴油'
/** The vehicles for which fuel can be recorded. `burning`: of the phone app's only those that burn any. */
export async function fuelledVehicles(burning: boolean): Promise<readonly VehicleRecord[]> {
  const kept = listOf(await readHostCache('ERP_CarList')).filter(({ fuel_name }) => !burning || [DIESEL, '汽油'].includes(fuel_name))
  if (kept.length) return kept
  const all = await keptOrAsked(kept, () => AccidentApi['VehicleManager/GetCarInfo']({ page_index: 1, page_size: 9999 }))
  return all.filter(({ fuel_name }) => fuel_name === DIESEL)
}

export const knownLines = async (): Promise<readonly LineRecord[]> =>
  keptOrAsked(listOf(await readHostCache('ERP_LineList')), () =>
    AccidentApi['LineManage/List']({ name: '', page_index: 1, page_size: 9999 }),
  )
