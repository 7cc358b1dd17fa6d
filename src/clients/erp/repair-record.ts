import { type ErpContextBody, erpModule, get, post } from './endpoint'
import type { ErpPage } from './request'
import type { DictionaryGroup, ErpPageQuery, Id, PersonRecord, Sent, VehicleRecord, VehicleTreeNode } from './types'
import { uploads } from './uploads'

export interface RepairVehicle {
  vehicle_number: string
  vehicle_name: string
  department_name: string
  vehicle_kind_name: string
}

/** The inspection of a vehicle that comes in for repair. */
export interface RepairCheck {
  id: Id
  repair_id: Id
  priority: 1
  check_time: string
  check_id: Id
  check_name: string
  check_describe: string | null
  /** 1 passed, 2 failed. */
  state: number
  state_name: string
  maint_dept: Id
  maint_dept_name: string
}

export interface RepairReport {
  id: Id
  vehicle_id: Id
  vehicle_info: RepairVehicle | null
  type_child: Id
  type_child_name: string
  repair_time: string
  repair_user_id: Id
  repair_user_name: string
  repair_address_id: Id
  repair_address: string
  repair_describe: string
  /** 1 comes by itself, 2 is towed. */
  is_trailer: number
  driver_id?: Id
  driver_name?: string
  imgs?: string[] | null
  /** 0 not inspected, 1 passed, 2 failed. */
  check_state: number
  check_state_name: string
  repair_check?: RepairCheck | null
}

export interface RepairReportQuery extends ErpPageQuery {
  start_date: string
  end_date: string
  vehicle_ids?: Id[]
  department_id?: Id
  type_child?: Id
  /** 0 goes out as text, the others as numbers. */
  check_state?: Id
}

export const RepairRecordApi = erpModule({
  'MaintRepairRecord/GetByPage': post<RepairReportQuery, ErpPage<RepairReport>>(),
  'MaintRepairRecord/Add': post<ErpContextBody<Sent<RepairReport>>, unknown>(),
  'MaintRepairRecord/Update': post<ErpContextBody<Sent<RepairReport>>, unknown>(),
  'MaintRepairRecord/DeleteMany': post<ErpContextBody<Id[]>, unknown>(),
  'MaintRepairRecord/Check': post<ErpContextBody<Sent<RepairCheck>>, unknown>(),
  'MaintRepairRecord/GetById': get<{ repair_id: Id }, RepairReport>(),
  /** The workshops. */
  'FlowRecord/GetDepartment': get<undefined, { id: Id; name: string }[]>(),

  'SysPerson/GetListByApp': get<{ i_is_driver: 1 } | undefined, { list: PersonRecord[] }>(),
  'EmployeeManage/List': post<{ i_is_driver: 1 } | undefined, { list: PersonRecord[] }>(),
  /** Read the answer with `rowsOf`. */
  'VehicleManager/GetVehicleInfo': post<{ oil_type: 1 } | undefined, VehicleRecord[] | { list: VehicleRecord[] }>(),
  'DataBase/GetVehicleTree': get<undefined, VehicleTreeNode[]>(),
  'DataBase/GetNewVehicleTree': get<undefined, { Item2: VehicleTreeNode[] }>(),
  /** One group for each code, in the order asked; read them with `dictionaryItems`. */
  'DataBase/GetDictionary': post<ErpContextBody<string[]>, DictionaryGroup[]>(),
  ...uploads,
})
