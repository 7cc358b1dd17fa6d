import type { RepairReport } from '@/clients/erp/repair-record'
import type { Id, PersonRecord, Sent, VehicleRecord } from '@/clients/erp/types'

interface Named {
  id: Id
  name: string
}
/** A repair report as it is filled in. */
export interface ReportForm {
  vehicle: { id: Id; v_num: string; lp_num: string; group: string; kind: string } | undefined
  type_child: Id
  type_child_name: string
  repair_time: string
  reporter: Named | undefined
  repair_address_id: Id
  repair_address: string
  driver: Named | undefined
  isTowed: boolean
  repair_describe: string
}

export const newReport = (repair_time = ''): ReportForm => ({
  ...{ vehicle: undefined, type_child: '', type_child_name: '', repair_time, reporter: undefined },
  ...{ repair_address_id: '', repair_address: '', driver: undefined, isTowed: false, repair_describe: '' },
})

const named = (id: Id | null | undefined, name: string | null | undefined) => (id ? { id, name: name ?? '' } : undefined)
export function formOf(report: RepairReport): ReportForm {
  const { vehicle_number = '', vehicle_name = '', department_name = '', vehicle_kind_name = '' } = report.vehicle_info ?? {}
  return {
    vehicle: { id: report.vehicle_id, v_num: vehicle_number, lp_num: vehicle_name, group: department_name, kind: vehicle_kind_name },
    type_child: report.type_child ?? '',
    type_child_name: report.type_child_name ?? '',
    repair_time: report.repair_time ?? '',
    reporter: named(report.repair_user_id, report.repair_user_name),
    repair_address_id: report.repair_address_id ?? '',
    repair_address: report.repair_address ?? '',
    driver: named(report.driver_id, report.driver_name),
    isTowed: Number(report.is_trailer) === 2,
    repair_describe: report.repair_describe ?? '',
  }
}

export const vehicleOf = (vehicle: VehicleRecord): ReportForm['vehicle'] => ({
  ...{ id: vehicle.id, v_num: vehicle.v_num, lp_num: vehicle.lp_num },
  group: vehicle.group_info?.c_name ?? vehicle.group_name ?? '',
  kind: vehicle.vehicle_kind_info?.c_name ?? vehicle.name ?? '',
})
export const personOf = ({ id, name }: PersonRecord): Named => ({ id, name })

const NEEDED: readonly [has: (form: ReportForm) => unknown, words: string][] = [
  [({ vehicle }) => vehicle?.id, '请选择车辆'],
  [({ type_child }) => type_child !== '', '请选择报修类别'],
  [({ repair_time }) => repair_time, '请选择报修时间'],
  [({ reporter }) => reporter, '请选择报修人'],
  [({ repair_address }) => repair_address, '请选择报修地点'],
  [({ repair_describe }) => repair_describe, '请填写报修描述'],
]
/** The first thing that is missing, in words; '' when the report is complete. */
export const missingIn = (form: ReportForm): string => NEEDED.find(([has]) => !has(form))?.[1] ?? ''

export function payloadOf(form: ReportForm, imgs: string[], id?: Id): Sent<RepairReport> {
  const { vehicle, type_child, repair_time, reporter, repair_address_id, repair_address, driver, isTowed, repair_describe } = form
  return {
    ...(id !== undefined && { id }),
    ...{ vehicle_id: vehicle?.id ?? null, type_child, repair_time, repair_user_id: reporter?.id ?? null },
    ...{ repair_address_id, repair_address, repair_describe, is_trailer: isTowed ? 2 : 1 },
    ...(driver && { driver_id: driver.id }),
    ...(imgs.length && { imgs }),
  }
}
