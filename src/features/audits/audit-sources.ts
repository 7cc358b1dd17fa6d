import { shallowReactive } from 'vue'
import { AccidentApi } from '@/clients/erp/accident'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered, type ErpReply } from '@/clients/erp/request'
import type { DeptTreeNode, LineRecord, PersonRecord, VehicleRecord } from '@/clients/erp/types'
import { type PenaltyBasisNode, ViolationApi } from '@/clients/erp/violation'
import { readHostCache } from '@/clients/host/cache'
import { describle, isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { untilItComes } from '@/shell/missing'
import { useSharedState } from '@/shell/shared-state'
import { tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { type Choice, choicesOf, loadDictionary } from '@/widgets/fields'
import { withWait } from '@/widgets/wait'

async function askFor<C, T>(
  call: Promise<ErpReply<C>>,
  rows: (context: C) => readonly T[] | null | undefined,
  /** What the user hears when the list doesn't come. */
  refusal: (reply: object | undefined) => string = () => '',
): Promise<readonly T[]> {
  const reply = await withWait(answered(call), 3000)
  if (!isOk(reply)) tell(refusal(reply), 1500, 'fail')
  return isOk(reply) && reply.context ? listOf(rows(reply.context)) : []
}
/** In the enterprise edition the phone app keeps the company's lists; the manager's pages ask the service. */
const kept = byEdition({ enterprise: true, manager: false, dispatch: false })

/** Plates of one company are few enough to be asked for whole. */
export async function loadVehicles(): Promise<readonly VehicleRecord[]> {
  const vehicles = kept ? listOf(await readHostCache('ERP_CarList')) : []
  const whole = kept ? { page_index: 1, page_size: 9999 } : undefined
  return vehicles.length ? vehicles : askFor(AccidentApi['VehicleManager/GetCarInfo'](whole), ({ list }) => list)
}
export const loadBases = (refusal = '') =>
  askFor(
    ViolationApi['RewardPunish/GetItemsTree'](),
    (groups) => groups,
    () => refusal,
  )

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
  /** A list that gets lost leaves what was there before, and is asked for again. */
  const load = <Key extends keyof AuditSources>(key: Key, ask: () => Promise<AuditSources[Key]>) =>
    untilItComes(async () => {
      const list = await ask()
      if (list.length) sources[key] = list
      return sources[key].length > 0
    })
  // What the phone app has serves until the service's own list comes.
  if (kept)
    load('lines', async () => {
      sources.lines = listOf(await readHostCache('ERP_LineList'))
      return askFor(AccidentApi['LineManage/List']({ name: '', page_index: 1, page_size: 500 }), ({ list }) => list, describle)
    })
  load('persons', async () => {
    if (kept) sources.persons = listOf(await readHostCache('ERP_DriverList'))
    return askFor(RepairRecordApi['SysPerson/GetListByApp'](), ({ list }) => list)
  })
  load('vehicles', async () => (useSharedState().carinfoList = [...(await loadVehicles())]))
  load('departments', () => askFor(FlowFormApi['DataBase/GetDeptEmpTree'](), (companies) => listOf(companies)[0]?.children))
  load('bases', loadBases)
  untilItComes(async () => {
    const [origins, items] = await loadDictionary('driver-violation-resource', 'driver-violation-project')
    sources.origins = choicesOf(origins, 'c_code')
    sources.items = choicesOf(items, 'c_code')
    return origins.length + items.length > 0
  })
  return sources
}
