import { type ErpContextBody, erpModule, post } from '../endpoint'
import type { ErpPage } from '../request'
import type { Amount, ErpPageQuery, Id } from '../types'
import { record, submit } from './form-endpoints'

export interface InspectionForm {
  user_id: Id
  user_name: string
  dept_name: string
  driver_id: Id
  driver_name: string
  check_date: string
  vehicle_id: Id
  vehicle_name: string
  describe: string
  /** Addresses of the pictures. */
  files: string[] | null
}

/** What one vehicle used in one month. */
export interface FuelRecord {
  id: Id
  vehicle_id: Id
  line_id: Id
  ex_vehicle_number: string
  ex_lincense_plate_number: string
  lincense_plate_number?: string
  ex_department_name: string
  ex_line_name: string
  ex_type: string
  ex_type_name: string
  /** The month as text to show. */
  year_month: string
  /** The month's first day. */
  oil_date: string
  /** Litres. */
  value: Amount
  remark: string
  ex_created_name: string
  created_date: string
  check_state?: number
  check_state_name?: string
}

export const inspectionForms = erpModule({
  'VehicleCheck/Add': submit(),
  'VehicleCheck/GetById': record<InspectionForm>(),
  'VehicleOilRecord/List': post<ErpPageQuery & { vehicle_ids: Id[]; year_month: string }, ErpPage<FuelRecord>>(),
  'VehicleOilRecord/BatchDelete': post<ErpContextBody<Id[]>, unknown>(),
})
