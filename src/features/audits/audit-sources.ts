import { shallowReactive } from 'vue'
import { AccidentApi } from '@/clients/erp/accident'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered, type ErpReply } from '@/clients/erp/request'
import type { DeptTreeNode, ErpPageQuery, LineRecord, PersonRecord, VehicleRecord } from '@/clients/erp/types'
import { type PenaltyBasisNode, ViolationApi } from '@/clients/erp/violation'
import { type Found, keptOrAsked, phoneHasLists, readHostCache } from '@/clients/host/cache'
import { describle, isOk } from '@/clients/reply'
import { untilItComes, untilRowsCome } from '@/shell/missing'
import { useSharedState } from '@/shell/shared-state'
import { tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { type Choice, choicesOf } from '@/widgets/fields'
import { askDictionary } from '@/widgets/fields/dictionary'
import { withWait } from '@/widgets/wait'

async function askFor<C, T>(call: Promise<ErpReply<C>>, isFirst: boolean, rows: (context: C) => readonly T[] | null | undefined): Found<T> {
  const reply = await (isFirst ? withWait(answered(call), 3000) : answered(call))
  return isOk(reply) ? listOf(reply.context && rows(reply.context)) : describle(reply)
}

/** What the phone app keeps serves until the service's own list comes, and in its place. */
function untilNewerCome<T>(
  key: 'ERP_DriverList' | 'ERP_LineList',
  take: (rows: readonly T[]) => void,
  ask: (isFirst: boolean) => Found<T>,
): void {
  untilItComes(async (isFirst) => {
    const stored = phoneHasLists() ? listOf((await readHostCache(key)) as readonly T[] | undefined) : []
    if (stored.length) take(stored)
    const found = await ask(isFirst)
    if (typeof found === 'string') return stored.length > 0 || found
    take(found)
    return true
  })
}

/** Plates of one company are few enough to be asked for whole. */
export function loadVehicles(isFirst: boolean): Found<VehicleRecord> {
  const ask = (page?: ErpPageQuery) => askFor(AccidentApi['VehicleManager/GetCarInfo'](page), isFirst, ({ list }) => list)
  return phoneHasLists() ? keptOrAsked('ERP_CarList', () => ask({ page_index: 1, page_size: 9999 })) : ask()
}
export const loadBases = (isFirst: boolean): Found<PenaltyBasisNode> =>
  askFor(ViolationApi['RewardPunish/GetItemsTree'](), isFirst, (groups) => groups)
async function loadLines(isFirst: boolean): Found<LineRecord> {
  const found = await askFor(AccidentApi['LineManage/List']({ name: '', page_index: 1, page_size: 500 }), isFirst, ({ list }) => list)
  if (isFirst && typeof found === 'string') tell(found, 1500, 'fail')
  return found
}
const loadPersons = (isFirst: boolean) => askFor(RepairRecordApi['SysPerson/GetListByApp'](), isFirst, ({ list }) => list)
const loadDepartments = (isFirst: boolean) =>
  askFor(FlowFormApi['DataBase/GetDeptEmpTree'](), isFirst, (companies) => listOf(companies)[0]?.children)

export interface AuditSources {
  vehicles: readonly VehicleRecord[]
  persons: readonly PersonRecord[]
  lines: readonly LineRecord[]
  departments: readonly DeptTreeNode[]
  bases: readonly PenaltyBasisNode[]
  origins: readonly Choice[]
  items: readonly Choice[]
}

/** Everything that an audit is put together from; each list is empty until it comes. */
export function useAuditSources(): AuditSources {
  const sources: AuditSources = shallowReactive({
    vehicles: [],
    persons: [],
    lines: [],
    departments: [],
    bases: [],
    origins: [],
    items: [],
  })
  if (phoneHasLists()) untilNewerCome('ERP_LineList', (lines) => (sources.lines = lines), loadLines)
  untilNewerCome('ERP_DriverList', (persons) => (sources.persons = persons), loadPersons)
  untilRowsCome(loadVehicles, (vehicles) => (useSharedState().carinfoList = [...(sources.vehicles = vehicles)]))
  untilRowsCome(loadDepartments, (departments) => (sources.departments = departments))
  untilRowsCome(loadBases, (bases) => (sources.bases = bases))
  untilItComes(async () => {
    const tables = await askDictionary('driver-violation-resource', 'driver-violation-project')
    if (typeof tables === 'string') return tables
    const [origins, items] = tables
    Object.assign(sources, { origins: choicesOf(origins, 'c_code'), items: choicesOf(items, 'c_code') })
    return true
  })
  return sources
}
