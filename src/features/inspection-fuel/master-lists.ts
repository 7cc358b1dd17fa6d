import { type ShallowRef, shallowRef } from 'vue'
import { AccidentApi } from '@/clients/erp/accident'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered, type ErpReply } from '@/clients/erp/request'
import type { LineRecord, PersonRecord, VehicleRecord } from '@/clients/erp/types'
import { type Found, keptOrAsked, readHostCache } from '@/clients/host/cache'
import { describle, isOk } from '@/clients/reply'
import { storedRecord, writeSetting } from '@/clients/settings'
import { untilRowsCome } from '@/shell/missing'
import { listOf } from '@/utils/list-of'

type Rows<T> = T[] | { list: T[] }

async function askFor<T>(call: Promise<ErpReply<Rows<T>>>): Found<T> {
  const reply = await answered(call)
  if (!isOk(reply)) return describle(reply)
  const rows = reply.context
  return listOf(rows && 'list' in rows ? rows.list : rows)
}

/** One of these lists for a screen to choose from. */
export function useMasterList<T>(load: () => Found<T>): ShallowRef<readonly T[]> {
  const rows = shallowRef<readonly T[]>([])
  untilRowsCome(load, (found) => (rows.value = found))
  return rows
}

/** The vehicles that can be inspected. */
export const inspectedVehicles = async (): Found<VehicleRecord> =>
  keptOrAsked('ERP_CarList', () => askFor(RepairRecordApi['VehicleManager/GetVehicleInfo']({ oil_type: 1 })))

/** Persons, drivers among them. The device keeps them from the first time on. */
export async function knownDrivers(): Found<PersonRecord> {
  const stored = listOf(storedRecord<PersonRecord[]>('EmployeUserData', []))
  if (stored.length) return stored
  const found = await keptOrAsked('ERP_DriverList', () => askFor(RepairRecordApi['SysPerson/GetListByApp']()))
  if (typeof found !== 'string' && found.length) writeSetting('EmployeUserData', JSON.stringify(found))
  return found
}

const DIESEL = '柴油'
/** The vehicles for which fuel can be recorded. `burning`: of the phone app's only those that burn any. */
export async function fuelledVehicles(burning: boolean): Found<VehicleRecord> {
  const kept = listOf(await readHostCache('ERP_CarList')).filter(({ fuel_name }) => !burning || [DIESEL, '汽油'].includes(fuel_name))
  if (kept.length) return kept
  const all = await askFor(AccidentApi['VehicleManager/GetCarInfo']({ page_index: 1, page_size: 9999 }))
  return typeof all === 'string' ? all : all.filter(({ fuel_name }) => fuel_name === DIESEL)
}

export const knownLines = async (): Found<LineRecord> =>
  keptOrAsked('ERP_LineList', () => askFor(AccidentApi['LineManage/List']({ name: '', page_index: 1, page_size: 9999 })))
