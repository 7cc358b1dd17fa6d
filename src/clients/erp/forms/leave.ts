import { erpModule, get, post } from '../endpoint'
import type { Id } from '../types'
import { draft, record, records, saveDraft, submit } from './form-endpoints'

export interface LeaveForm {
  /** By its place in `LEAVE_NAMES`. */
  type: number
  person_id: Id
  person_name: string
  dept_id: Id
  dept_name: string
  start_date: string
  end_date: string
  /** 1 morning, 2 afternoon. */
  start_time: number
  end_time: number
  /** Days; hours for an outing. */
  day: number
  address: string | null
  reason: string
  overtime_id: Id | null
  overtime_name: string | null
  over_flow_id: Id | null
}

export interface OvertimeForm {
  user_id: Id
  user_name: string
  dept_name: string
  /** 1 public holiday, 2 weekend, 3 longer working day. */
  type: number
  start_time: string
  end_time: string
  hour: number
  /** Pay for an hour. */
  standard: number
  fee: number
  reason: string
  /** Addresses of the pictures. */
  files: string[] | null
}

export interface TripForm {
  user_id: Id
  user_name: string
  dept_name: string
  address: string
  way_ids: number[]
  str_ways: string
  vehicle_name: string
  duration: number
  str_duration: string
  trip_reason: string
  start_date: string
  end_date: string
  /** 1 morning, 2 afternoon. */
  start_time: number
  end_time: number
  str_start_time: string
  str_end_time: string
}

export interface OutingForm {
  person_id: Id
  person_name: string
  user_name: string
  dept_name: string
  address: string
  start_time: string
  end_time: string
  hours: number
  reason: string
}

interface HalfDaySpan {
  user_id: Id
  start_date: string
  end_date: string
  start_time?: number
  end_time?: number
}

export const leaveForms = erpModule({
  'RestManage/GetByUser': draft<LeaveForm>(),
  'RestManage/GetByPage': records<LeaveForm>(),
  'RestManage/SetRecord': submit(),
  'RestManage/SetDraft': saveDraft(),
  'RestManage/GetRestHour': post<HalfDaySpan & { type: number }, { total_time: number; str_time: string }>(),
  'LeaveBalance/GetYearBalanceByUser': get<{ user_id: Id }, number>(),

  'OaWorkOvertime/LookDraft': draft<OvertimeForm>(),
  'OaWorkOvertime/LookDetail': record<OvertimeForm>(),
  'OaWorkOvertime/CreateOrUpdateReq': submit(),
  'OaWorkOvertime/SaveDraft': saveDraft(),
  'OaWorkOvertime/GetTimesData': get<
    { user_id: Id; type: number; start: string; end: string },
    { work_hours: number; work_fee: number | null }
  >(),

  'TripRecord/GetByUser': draft<TripForm>(),
  'TripRecord/LookDetail': record<TripForm>(),
  'TripRecord/Create': submit(),
  'TripRecord/SaveDraft': saveDraft(),
  'TripRecord/GetTripDays': post<HalfDaySpan, { total_duration: number; str_total_duration: string }>(),

  'OaOfficeTravel/GetByUser': draft<OutingForm>(),
  'OaOfficeTravel/GetByPage': records<OutingForm>(),
  'OaOfficeTravel/SetRecord': submit(),
  'OaOfficeTravel/SetDraftRecord': saveDraft(),
})
