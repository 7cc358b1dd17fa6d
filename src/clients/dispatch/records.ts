/** Ids and codes come as numbers or texts: compare them with `sameId`. */
export type Id = string | number

export interface Period {
  begin_time: string
  end_time: string
}

/** A figure of an overview: one bar, slice or headline. */
export interface NamedValue {
  name: string
  value: string | number
}

/** A node of the company > line > vehicle tree, or of the company > line tree. */
export interface VehicleTreeNode {
  id: number
  name: string
  parent_id?: number
  children?: VehicleTreeNode[]
}

/** A vehicle as the service sees it now. `lat_abc` and `lng_abc` are map coordinates, `lat` and `lng` satellite ones. */
export interface VehicleLiveRecord {
  id: number
  vehicle_code: string
  self_code: string
  line_id: number
  line_name: string
  group_name: string
  Ownername: string
  current_dispatch_time: string
  station_name: string
  speed: string
  gps_time: string
  /** "1": the position feed is online. */
  online: string
  VehicleState: number
  VideoId: string
  VideoOnTime: string
  angle: Id
  lat: Id
  lng: Id
  lat_abc: Id
  lng_abc: Id
  sim_code: string
  terminal_code: string
  program_date: string
  broadcast_date: string
  today_mile: Id
  vehicle_term_name: string
  video_type_name: string
}

/** A stop of a line in one direction. Positions are satellite coordinates; 0 or less means none. */
export interface StationRecord {
  station_id: Id
  line_id: Id
  station_name: string
  simple_name: string
  i_seq: Id
  i_type: Id
  lat: Id
  lng: Id
  enter_lat: Id
  enter_lng: Id
  out_lat: Id
  out_lng: Id
  azimuth: Id
  radius: Id
  an_state: string
  enter_an_state: string
  out_an_state: string
}

/** A trip as planned and as driven. */
export interface DispatchTripRecord {
  AId: Id
  i_Taskid: Id
  i_Seq: Id
  LineId: Id
  Linename: string
  /** 1 up, 2 down. */
  UpdownType: Id
  VehicleId: Id
  VehicleCode: string
  VehicleNoCode: string
  DriverId: Id
  DriverNamePlan: string
  DriverName: string
  DName: string
  EName: string
  ATimeSD_Original: string
  ATimeSD: string
  ATimeST: string
  ATimeAD: string
  ATimeAT: string
  msg_send: string
  Status: string
  ExceptionStatus: string
  AgainstRule: string
  HandleStatus: string
  c_oprator_last: string
  c_Bz: string
  RemarkType: string
  dispatchRuntime: Id
  Runtime: Id
  AveSpeed: Id
  AOdometer: Id
  TrueOdometer: Id
  MiddleStationCheck: string
  SysReamrk: string
  ArriveStationState: string
  d_create: string
}

/** A driver's clock record of one day. `i_kq_state`: 0 in time, 1 late, 2 not yet today, anything else not at all. */
export interface DriverClockRecord {
  card_id: Id
  date: string
  i_kq_state: Id
  kq_state: string
  kq_date: string
  dispatch_kq_date: string
  /** 2: clocked on the phone, else on a machine. */
  kq_type: Id
  kq_type_name: string
  kq_station_name: string
  kq_lat: Id
  kq_lng: Id
  late_min: Id
  vehicle_id: Id
  vehicle_name: string
  driver_id: Id
  driver_name: string
  line_id: Id
  line_name: string
  group_id: Id
  group_name: string
}
