import { erpModule, get, post } from './endpoint'
import type { FormRecord } from './forms/form-endpoints'
import type { ErpPageQuery, Id } from './types'

/** What a car and a record of its use have in common. */
interface CarFace {
  name: string
  /** The number plate. */
  code: string
  max_count: number
  last_position: string
  duty_name: string
  img_url: string
  /** 0 free, 1 lent. */
  state: number
  state_name: string
  use_state_name: string
  /** 1: lending it needs approval. */
  is_audit: number
  request_state?: number
  request_state_name?: string
  /** 1 to 3 borrowing, 4 to 6 returning: under review, passed, refused; 7 revoked. */
  state_child?: number
  state_child_name?: string
}

export interface PoolCar extends CarFace {
  id: Id
  kind: string
  duty_phone: string
  last_mile: number
  oil_kind_name: string
  audit_person_name: string
  /** 2, 3 and 4 bar lending. */
  bus_state: number
  bus_state_name: string
  user_name: string
  borrow_time: string
  expect_back_time: string
  back_name: string
  back_time: string
  back_mile: number
  last_maintain: string
  record?: CarUseRecord | null
}

/** One loan with its return. With a `request_state` it is a reservation, and `id` the reservation's. */
export interface CarUseRecord extends CarFace {
  id: Id
  bus_id: Id
  borrow_id: Id
  borrow_name: string
  borrow_time: string
  expect_back_time: string
  purpose: string
  from_address: string
  to_address: string
  borrow_flow_id: Id
  borrow_flow_code: string
  back_id: Id
  back_name: string
  back_time: string
  back_mile: number
  back_position: string
  back_flow_id: Id
  back_flow_code: string
}

export interface CarReservation {
  bus_id: Id
  user_name: string
  req_time: string
  back_time: string
  purpose: string
  from_address: string
  to_address: string
  str_state: string
}

export const CarPoolApi = erpModule({
  'BusManage/GetByPage': post<ErpPageQuery & { is_borrow?: 2; id?: Id }, PoolCar[]>(),
  'BusManage/GetUseRecord': get<{ user_id: Id; bus_id?: Id }, { reserved: CarUseRecord[]; finished: CarUseRecord[] }>(),
  'BusManage/Detail': get<{ id: Id }, CarUseRecord>(),
  'BusManage/GetBusRequest': get<{ bus_id: Id }, CarReservation[]>(),
  'BusManage/GetBusRequestDetail': get<{ id: Id }, FormRecord<CarReservation & { app_dept_name: string }> | null>(),
  'BusManage/CancelBusRequest': get<{ id: Id }, unknown>(),
})
