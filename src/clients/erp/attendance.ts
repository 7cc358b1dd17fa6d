import { runtimeConfig } from '../runtime-config'
import { type ErpContextBody, erpModule, get, post, settled } from './endpoint'
import type { ErpPage } from './request'
import type { Amount, ErpPageQuery, Id } from './types'

/** A user's group with its rules; minutes everywhere. */
export interface AttendanceGroup {
  name: string
  /** 1: who comes late stays longer. */
  is_tx: number
  tx_up: number
  tx_down: number
  /** 1: some lateness is tolerated. */
  is_yx: number
  yc_up: number
  yc_down: number
  /** 1: from so many minutes on, being late or leaving early counts as absence. */
  is_cdkg: number
  cdkg: number
  is_ztkg: number
  ztkg: number
  /** 1: the position is checked. */
  address_clock: number
  /** Clocking in outside every place: 1 allowed, 2 refused. */
  wq_clock: number
  photo_clock: number
  wq_photo_clock: number
  oaKqzAddress: AttendanceGroupAddress[] | null
  oaKqzTsrq: SpecialClockDate[] | null
}

export interface AttendanceGroupAddress {
  address: string
  lon: Amount
  lat: Amount
  /** Metres. */
  range: number
}

interface SpecialClockDate {
  /** 1 a day with, 2 a day without clocking in. */
  type: number
  ts_date: string
  remark: string
}

export interface TodayShift {
  kqz_id: Id
  name: string
  up_time: string
  down_time: string
  /** From when to when one may clock in or out. */
  up_section: [string, string]
  down_section: [string, string]
  tx_down_time: string
  wd_minutes: number
  zd_minutes: number
}

export interface PunchStep {
  /** 1 start, 2 end of work, 0 a rest day. */
  type: number
  ls_time: string
  tx_time?: string
  /** When it was punched; empty when not. */
  sj_time: string
  /** 0 not yet, 1 in time, 2 late, 3 early, 5 missing, 10 and 11 absent. */
  state: Id
  is_wq: number
  address: string
  /** On the first one: 1 a rest day, 2 the user is in no group. */
  xx_kqz?: Id
  kq_date?: string
  kq_date_str?: string
  /** Minutes late or early. */
  value?: number
}

export interface ClockInRequest {
  user_id: Id
  kqz_id: Id
  type: number
  state: number
  kqri: string
  kqsj: string
  dcsj: string
  /** 1: outside every place of the group. */
  is_wq: number
  minutes: number
  /** None when the phone has no position and the group doesn't ask for one. */
  lon?: Amount | undefined
  lat?: Amount | undefined
  img_url: string | null
  remark: string
  address: string
  wd_minutes: number
  zd_minutes: number
}

export interface MonthAttendanceTotals {
  cq_count: number
  xx_count: number
  wq_count: number
  cd_count: number
  zt_count: number
  qk_count: number
  kg_count: number
  detail: DayAttendanceRecord[]
}

export interface DayAttendanceRecord {
  day: string
  day_str?: string
  /** 0 rest, 1 normal, 2 in the field, 3 absent. */
  state: Id
  check_state?: Id
}

export interface OvertimeTotals {
  work_hours: number
  rest_hours: number
  holiday_hours: number
  work_fee: number
  rest_fee: number
  holiday_fee: number
}

export interface OvertimeOrder {
  id: Id
  flow_id: Id
  user_name: string
  start_time: string
  end_time: string
  hour: number
  fee: number
  state: Id
  type_name: string
  check_state?: Id
}

export interface OvertimeOrderQuery {
  user_ids: Id[]
  start_time?: string
  end_time?: string
  type?: Id
  states?: number[]
  page_index?: number
}

export interface OvertimeRule {
  max_fee: number
  types: OvertimeDayRule[]
}

export interface OvertimeDayRule {
  /** 1 working day, 2 rest day, 3 public holiday: the other way round than on an overtime form. */
  type: number
  /** 1 allowed, 2 not. */
  is_allow: number
  /** Pay for an hour, by length in hours. */
  fees: { min: number; max: number; value: number }[]
}

export interface TodayApprovalItem {
  id: Id
  flow_id: Id
  name: string
  start_end: string
  day: string
  start_date: string
  end_date: string
}

interface LeaveRow {
  main_id: Id
  type_child: number
  duration: number
  date: string
  check_state?: Id
}

interface TripRow {
  id: Id
  type_child: number
  duration: number
  str_duration: string
  start_and_end: string
  check_state?: Id
}

interface Period {
  user_id: Id
  start_date: string
  end_date: string
}

export const AttendanceApi = erpModule({
  'OaKqz/GetById': get<{ user_id: Id }, AttendanceGroup>(),
  'OaKqz/GetKqbc': get<{ user_id: Id }, TodayShift[]>(),
  /** `kqsj`: the working hours, lines joined by "<br/>". */
  'OaKqz/GetByPage': post<ErpContextBody<ErpPageQuery & { name: string }>, ErpPage<{ kqsj: string }>>(),
  'OaKqbc/GetByPage': post<ErpContextBody<ErpPageQuery & { name: string }>, ErpPage<unknown>>(),
  /** `state` 5: had been punched already. */
  'KqRecord/Add': post<ErpContextBody<ClockInRequest>, { state: Id; dcsj: string; address: string }>(),
  'KqRecord/GetDetil': get<Period & { state?: Id }, PunchStep[]>(),
  'KqRecord/GetByUserTotal': get<Period, MonthAttendanceTotals>(),
  'KqRecord/GetByUserDetail': get<Period & { kq_state: Id }, DayAttendanceRecord[]>(),

  'OaWorkOvertime/GetTimesCount': get<{ user_id: Id; start: string; end: string }, OvertimeTotals>(),
  'OaWorkOvertime/GetList': post<OvertimeOrderQuery, OvertimeOrder[]>(),
  'OaJbgz/GetUserRule': get<{ user_id: Id }, OvertimeRule | null>(),

  /** The service wants its id in the address too. */
  'RestStatistics/GetUserRest': settled<{ user_id: Id; start_time: string; end_time: string }, TodayApprovalItem[]>((path) => ({
    method: 'post',
    path: `${path}?server_id=${encodeURIComponent(runtimeConfig.erpServerId)}`,
  })),
  'RestStatistics/GetRestMainDetail': get<{ main_id: Id }, { flow_id: Id }>(),
  /** `type` as on a leave form; 14 is a trip. */
  'RestStatistics/GetRestStatistics': post<{ user_id: Id; date: [string, string] }, { type: number; hour: number }[]>(),
  'RestStatistics/GetRecordDetail': post<{ user_id: Id; date: [string, string]; type: Id }, LeaveRow[]>(),
  'TripRecord/GetSummaryByUser': post<{ user_id: Id; start: string; end: string }, { record_list: TripRow[] }>(),
})
