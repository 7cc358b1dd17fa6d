import { type ErpContextBody, erpModule, get, post } from './endpoint'
import { staffTree } from './forms/flow'
import type { RepairCheck, RepairVehicle } from './repair-record'
import type { ErpPage } from './request'
import type { Amount, ErpPageQuery, Id, Sent } from './types'
import { uploads } from './uploads'

/** One piece of work of an order. */
export interface RepairOrderItem {
  id: Id
  order_id: Id
  item_id: Id
  item_name: string
  group_name: string
  hours: Amount
  price: Amount
  shop_id: Id
  shop_name: string
  person_id: Id
  person_name: string
  count: number
  actual_hours: Amount
  actual_fee: Amount
}

export interface RepairOrder {
  id: Id
  work_code: string
  vehicle_id: Id
  vehicle_info: RepairVehicle | null
  /** 2: in repair. */
  state: Id
  state_detail_name: string
  state_child: Id
  type_child_name: string
  repair_time: string
  finish_time: string
  out_time: string
  repair_item_names: string
  repair_person_names: string
  repair_items: RepairOrderItem[] | null
  total_hours: Amount
  total_hours_fees: Amount
  total_materials: Amount
  total_fees: Amount
  remark: string
  /** The report that the order was made from. */
  repair_id: Id
  repair_check: RepairCheck | null
  maint_dept: Id
  maint_dept_name: string
}

export interface RepairOrderQuery extends Partial<ErpPageQuery> {
  work_code?: string | null
  type_child?: Id | null
  maint_depts?: Id[]
  vehicle_ids?: Id[]
  date_type?: 1
  start_date?: string
  end_date?: string
  state?: Id
  state_child?: Id
  is_state?: number
}

interface MaterialPick {
  material_name: string
  count: Amount
}

export interface MaterialIssue extends MaterialPick {
  leave_num: string
  leave_date: string
  price: Amount
  total_price: Amount
  house_name: string
  pick_name: string
}

export interface MaterialPickRecord extends MaterialPick {
  code: string
  pick_date: string
  warenhouse_name: string
  pick_user_name: string
}

export interface MaintainProject {
  i_id: Id
  c_code: string
  c_name: string
  group_name: string
  i_hours: number
  n_price: number
}

export interface ProjectTreeNode {
  i_id: Id
  c_name: string
  children?: ProjectTreeNode[] | null
}

export interface MaterialRecord {
  id: Id
  code: string
  name: string
  specification?: string
  measure_unit_name: string
  main_name: string
  count: Amount
  vehicle_kind_names: string
}

export interface MaterialGroup {
  id: Id
  name: string
  children?: MaterialGroup[] | null
}

interface Named {
  id: Id
  name: string
}

export const RepairOrderApi = {
  ...staffTree,
  ...erpModule({
    'MaintRepairOrder/GetByPage': post<RepairOrderQuery, ErpPage<RepairOrder>>(),
    'MaintRepairOrder/GetMaterialByOrder': get<{ work_code: string }, { list: MaterialIssue[] }>(),
    'MaintRepairPick/GetByPage': post<{ order_ids: Id[] }, { list: MaterialPickRecord[] }>(),
    'MaintRepairOrder/AddToOrderItem': post<ErpContextBody<Sent<RepairOrderItem>>, unknown>(),
    'MaintRepairOrder/UpdateOrderItem': post<ErpContextBody<Sent<RepairOrderItem>>, unknown>(),
    'MaintRepairOrder/DeleteByIds': post<ErpContextBody<Id[]>, unknown>(),
    /** Voids whole orders. */
    'MaintRepairOrder/UpdateScrap': post<ErpContextBody<Id[]>, unknown>(),
    'MaintainProject/List': post<{ i_group_id: Id } | undefined, { list: MaintainProject[] }>(),
    /** The first node's children are the groups. */
    'DataBase/GetMaintainProjectTree': get<undefined, ProjectTreeNode[]>(),
    /** A workshop's teams, and a team's persons. */
    'FlowRecord/GetShop': get<{ dept_id: Id }, Named[]>(),
    'FlowRecord/GetPerson': get<{ dept_id: Id; shop_id: Id }, Named[]>(),

    'Material/GetByPage': post<(Partial<ErpPageQuery> & { main_id?: Id; id?: Id }) | undefined, ErpPage<MaterialRecord>>(),
    /** The first node's children are the categories. */
    'Material/GetGroup': get<{ type: 1 }, MaterialGroup[]>(),
    /** Where a material lies. */
    'TimerHouse/GetByPage': post<{ material_id: Id }, { list: { house_name: string; provider_name: string; position: string }[] }>(),

    /** Closes the accounts of these users. */
    'SysPerson/Enabled': post<ErpContextBody<(Id | null)[]>, unknown>(),
    ...uploads,
  }),
}
