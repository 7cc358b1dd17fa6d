import { byEdition } from '../runtime-config'
import { type CommandFailure, type CommandRoad, command, commandClient, commandOf } from './command'
import type { Id, VehicleTreeNode } from './records'

const passengers: CommandRoad = { envelope: 'NPSERVER', address: 'URLNp', method: 'get', failure: 'rejects' }
const nearStation: CommandRoad = {
  envelope: 'NPSERVER',
  address: 'bus_query',
  method: 'get',
  timeout: 60_000,
  query: () => ({ date: String(Date.now()) }),
  success: 'head',
}
const patient: CommandRoad = { envelope: 'testServer', address: 'serviceURL', method: 'get', timeout: 60_000 }
const posted: CommandRoad = { envelope: 'testServer', address: 'serviceURL', method: 'post', failure: 'rejects' }
const VEHICLE_TREE = { enterprise: posted, manager: patient, dispatch: patient }

/** Line queries of the passenger information service, the vehicle tree, and the alarms of the enterprise edition. */
export const VehicleLineCommandClient = commandClient(passengers, {
  get_line_station: commandOf<{ line_id: Id; latitude: string; longitude: string }, NearStationReply | CommandFailure>(nearStation),
  get_stationinfo_by_line: command<{ lineid: Id; type: 1 | 2 }, LineStations>(),
  get_polygon_anchor_ex: command<{ lineid: Id; type: 0 }, { items: MapPoint[] }>(),
  get_line_vehicles_map: command<{ line_id: Id; last_station_id: Id; nuv: number }, { items: { lon: Id; lat: Id }[] }>(),
  get_line_station_nearVehicle_ex: command<
    { items: { line_id: Id; current_station_id: Id }[]; nuv: number },
    { items: { stationid: Id; nearVehicles: { cnt: Id; dist: Id; sp: Id }[] }[] }
  >({ ...passengers, method: 'post' }),
  get_safe_vehtree: command<{ i_type: '1' }, { items: VehicleTreeNode }>(() => byEdition(VEHICLE_TREE)),

  GetAlarmData: command<AlarmQuery, { obj_ret: AlarmPage }>(patient),
  getAlarmType: command<void, { obj_ret: { AlarmId: Id; AlarmName: string; Alarmtype: Id; AlarmShow: Id }[] }>(patient),
  getGroupUser: command<void, { obj_ret: Record<string, string> }>(patient),
  SelectAlarmFromSql: command<void, { obj_ret: { id: Id; name: string }[] }>(patient),
  InsertVehAlarmMessage_ex: command<{ vehAlarm: AlarmHandling }, { obj_ret: Id }>(patient),
  InsertAlarmComplaint: command<{ alarm_id: Id; driver_id: Id | null; c_bz: string; image_url?: string }, { obj_ret: AlarmAppealRecord }>(
    patient,
  ),
  SelectAlarmComplaint: command<{ begindt: string; enddt: string; driver_id?: Id; content: string }, { obj_ret: AlarmAppealRecord[] }>(
    patient,
  ),
  SelectAlarmComplaintByID: command<{ i_id: Id }, { obj_ret: AlarmAppealRecord }>(patient),
})

/** The nearest station comes first. */
export interface NearStationReply {
  head: { result: Id }
  content: { data: { id: Id }[] }
}

/** A point in map coordinates. */
export interface MapPoint {
  lon_abc: Id
  lat_abc: Id
}

export interface LineStations {
  items: (MapPoint & { name: string; stationid: Id })[]
  starttimeup: string
  endtimeup: string
  starttimedown: string
  endtimedown: string
}

export interface AlarmQuery {
  begindt: string
  enddt: string
  Alarmtype: number
  /** The chosen vehicles' ids joined by ","; a driver asks by `driver_id` in its place. */
  strid?: string
  driver_id?: Id
  alarmId?: string
  solved: number | ''
  handleId?: string
}

export interface AlarmPage {
  alarmlist: AlarmRecord[]
  active_count: number
  operate_count: number
  hardware_count: number
  other_count: number
}

export interface AlarmRecord {
  alarm_id: Id
  /** The vehicle's id. */
  ID: Id
  grandcode: string
  vehgroup: string
  Alarmtype: Id
  Alarm_name: string
  Address: string
  Postime: string
  LineId: Id
  Linename: string
  Driver_id: Id
  driver_name: string
  common_speed: Id
  over_speed: Id
  AlarmJudge: Id
  Remark: string
  processdescribe: string
  processperson: string
  processway: string
  img_path: string
  vedio_path: string
}

export interface AlarmHandling {
  VehicleId: Id
  AlarmType: Id
  OccurrenceTime: string
  HandlePrson: string
  HandleType: string
  Describe: string
  IsSendMessage: false
  IsSendAppMessage: false
}

/** A driver's appeal against an alarm. */
export interface AlarmAppealRecord {
  ID: Id
  object_id: Id
  Driver_name: string
  Complaint_time: string
  Remark: string
  img_path: string
  vehicle_code: string
  vehicle_group: string
  Alarm_name: string
  alarm_time: string
  over_speed: Id
  common_speed: Id
  alarm_img_path: string
  alarm_video_path: string
  /** Null while nobody has reviewed the appeal. */
  Process_person: string | null
  Process_time: string
  /** 1 approved, 2 rejected. */
  Process_result: Id
  Process_describe: string
  processway: string
}
