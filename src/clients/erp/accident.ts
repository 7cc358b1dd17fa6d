import { edition } from '../runtime-config'
import { type ErpContextBody, erpModule, get, post, settled } from './endpoint'
import type { ErpPage } from './request'
import type { Amount, ErpPageQuery, Id, LineRecord, Sent, VehicleRecord } from './types'

/** In yuan. */
export interface AccidentCostSheet {
  n_fee: Amount
  n_medical_fee: Amount
  n_missed_fee: Amount
  n_nursing_fee: Amount
  n_food_fee: Amount
  n_traffic_fee: Amount
  n_actual_fee: Amount
  n_insurance_post_fee: Amount
  n_insurance_pay_fee: Amount
  n_personal_fee: Amount
  n_loss_fee: Amount
  c_fee_remark: string
}

export interface AccidentAttachment {
  i_id?: Id
  i_main_id?: Id
  i_type?: 1
  c_path: string
  c_name: string
}

/** Codes are entries' `c_code`; their labels come along for display. */
export interface AccidentRecord extends AccidentCostSheet {
  i_id: Id
  state: Id
  /** 1 checked; 0, 2 and 3 not. */
  check_state: number
  check_state_name: string
  checked: boolean
  i_vehicle_id: Id
  vehicle_number: string
  lincense_plate_number: string
  department_name: string
  i_line_id: Id
  line: string
  i_driver_id: Id
  driver_name: string
  d_accident_date: string
  i_accident_nature: Id
  accident_nature: string
  i_accident_duty: Id
  accident_duty: string
  i_accident_type: Id
  accident_type: string
  accident_reasons: Id[]
  accident_reason: string
  i_accident_category: Id
  accident_category: string
  c_accident_address: string
  i_accident_address_type: Id
  accident_address_type: string
  i_accident_weather: Id
  c_describe: string
  n_latitude: number
  n_longitud: number
  i_result_person: Id
  agent: string
  d_result_date: string
  c_result_remark: string
  i_disposer_person: Id
  i_result_mile: Amount
  n_result_cost: Amount
  n_result_mile: Amount
  accident_total_fee: Amount
  accident_datas: AccidentAttachment[]
}

export interface AccidentQuery extends Partial<ErpPageQuery> {
  i_id?: Id
  begin?: string
  end?: string
  i_vehicle_id?: readonly Id[]
  i_driver_id?: readonly Id[]
  i_accident_duty?: readonly Id[]
}

export interface AccidentSummaryQuery {
  begin: string
  end: string
  vehicle_ids?: readonly Id[] | null
  driver_id?: Id | null
  accident_dutys?: readonly Id[]
}

export const AccidentApi = erpModule({
  'AccidentManage/List': post<AccidentQuery, ErpPage<AccidentRecord>>(),
  /** Changes the record when `i_id` is given. */
  'AccidentManage/AddAccident': post<ErpContextBody<Sent<AccidentRecord>>, unknown>(),
  'AccidentManage/AddAccidentData': post<ErpContextBody<AccidentAttachment>, unknown>(),
  'AccidentManage/BatchDeleteData': post<ErpContextBody<Id[]>, unknown>(),
  'AccidentManage/QueryAccidentData': get<{ id: Id; type: 1 }, AccidentAttachment[]>(),
  'AccidentManage/BatchDelete': post<ErpContextBody<Id[]>, unknown>(),
  'AccidentManage/InvalidAccident': post<ErpContextBody<Id[]>, unknown>(),
  /** All, with and without blame; the sixth is the loss. */
  'AccidentAnalysis/GetAccidentSummary': settled<AccidentSummaryQuery, { count: Amount }[]>(() => ({
    method: edition() === 'manager' ? 'get' : 'post',
  })),

  'VehicleManager/GetCarInfo': post<ErpPageQuery | undefined, { list: VehicleRecord[] }>(),
  'LineManage/List': post<ErpPageQuery & { name: string }, { list: LineRecord[] }>(),
  /** Changes the record when `id` is given. */
  'VehicleOilRecord/AddOrEdit': post<
    ErpContextBody<{ id?: Id; line_id: Id; value: Amount; vehicle_id: Id; remark: string; oil_date: string }>,
    unknown
  >(),
})
