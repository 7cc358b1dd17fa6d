import { shallowReactive } from 'vue'
import { AccidentApi } from '@/clients/erp/accident'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { answered, type ErpReply } from '@/clients/erp/request'
import type { LineRecord, PersonRecord, VehicleRecord } from '@/clients/erp/types'
import { type Found, keptOrAsked, readHostCache } from '@/clients/host/cache'
import { describle, isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { untilItComes, untilRowsCome } from '@/shell/missing'
import { useSharedState } from '@/shell/shared-state'
import { tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { type Choice, choicesOf } from '@/widgets/fields'
import { askDictionary } from '@/widgets/fields/dictionary'
import { withWait } from '@/widgets/wait'

/** Code tables by the field that holds one of their codes. */
const CODES = {
  i_accident_type: 'accident-type',
  i_accident_category: 'accident-lb',
  i_accident_duty: 'accident-zr',
  i_accident_nature: 'accident-natures',
  accident_reasons: 'accident-reason',
  i_accident_weather: 'accident-weather',
  i_accident_address_type: 'accident-ddlb',
}
export type CodeField = Exclude<keyof typeof CODES, 'i_accident_weather'>

interface Lists {
  vehicles(isFirst: boolean): Found<VehicleRecord>
  persons(isFirst: boolean): Found<PersonRecord>
  lines(isFirst: boolean): Found<LineRecord>
  /** Those whose name holds the text, where the service searches. */
  findLines?(text: string): Found<LineRecord>
}

async function askFor<T>(call: Promise<ErpReply<{ list: T[] }>>, isFirst: boolean): Found<T> {
  const reply = await (isFirst ? withWait(answered(call), 3000) : answered(call))
  return isOk(reply) ? listOf(reply.context?.list) : describle(reply)
}
async function findLines(name: string, isFirst = true): Found<LineRecord> {
  const found = await askFor(AccidentApi['LineManage/List']({ name, page_index: 1, page_size: 500 }), isFirst)
  if (isFirst && typeof found === 'string') tell(found, 1500, 'fail')
  return found
}

const service: Lists = {
  vehicles: (isFirst) => askFor(AccidentApi['VehicleManager/GetCarInfo'](), isFirst),
  persons: (isFirst) => askFor(RepairRecordApi['SysPerson/GetListByApp'](), isFirst),
  lines: (isFirst) => findLines('', isFirst),
  findLines,
}
const LISTS: Record<'enterprise' | 'manager' | 'dispatch', Lists> = {
  enterprise: {
    vehicles: (isFirst) =>
      keptOrAsked('ERP_CarList', () => askFor(AccidentApi['VehicleManager/GetCarInfo']({ page_index: 1, page_size: 9999 }), isFirst)),
    persons: (isFirst) =>
      keptOrAsked('ERP_DriverList', () => askFor(RepairRecordApi['SysPerson/GetListByApp']({ i_is_driver: 1 }), isFirst)),
    lines: (isFirst) => keptOrAsked('ERP_LineList', () => service.lines(isFirst)),
  },
  manager: service,
  dispatch: service,
}

export interface AccidentSources extends Pick<Lists, 'findLines'> {
  vehicles: readonly VehicleRecord[]
  persons: readonly PersonRecord[]
  lines: readonly LineRecord[]
  codes: Partial<Record<CodeField, readonly Choice[]>>
}

/** All that an accident is put together from; each list is empty until it comes. */
export function useAccidentSources(): AccidentSources {
  const lists = byEdition(LISTS)
  const { findLines } = lists
  const sources: AccidentSources = shallowReactive({ vehicles: [], persons: [], lines: [], codes: {}, ...(findLines && { findLines }) })
  untilItComes(async () => {
    const tables = await askDictionary(...Object.values(CODES))
    if (typeof tables === 'string') return tables
    sources.codes = Object.assign({}, ...Object.keys(CODES).map((field, at) => ({ [field]: choicesOf(tables[at] ?? [], 'c_code') })))
    return true
  })
  untilRowsCome(lists.vehicles, (vehicles) => (useSharedState().carinfoList = [...(sources.vehicles = vehicles)]))
  untilRowsCome(lists.persons, (persons) => (sources.persons = persons))
  untilRowsCome(lists.lines, (lines) => (sources.lines = lines))
  return sources
}

/** For a driver, who only reads: the record has its own words. The phone app's vehicles are left for other screens. */
export function noAccidentSources(): AccidentSources {
  void readHostCache('ERP_CarList').then((vehicles) => (useSharedState().carinfoList = [...listOf(vehicles)]))
  return { vehicles: [], persons: [], lines: [], codes: {} }
}
