import type { CommandReply } from '../dispatch/command'
import type { Id, VehicleTreeNode } from '../dispatch/records'
import type { ErpLoginContext } from '../erp/auth'
import type { HostCache } from './cache'

/** An answer is text: JSON of what stands here, or the text itself. */
interface Asked<Answer, Data = string> {
  data: Data
  answer: Answer
}
interface Told<Data = string> {
  data: Data
}

interface Line {
  line_id: Id
  up_down_type: Id
}

/** What the phone app does for a page. Data are text, often the handler's own name or JSON, unless another type stands here. */
export interface HostHandlers {
  // Web views
  native_goBack: Told
  native_pushNextVC: Told
  native_pushNextVCOfParameter: Told
  native_abnormal_shift: Told
  native_callSidebar: Told
  native_linkToPhone: Told
  /** "hidden" answers the screen's height in pixels, "show" nothing. */
  setStatusBar: Asked<Id, 'hidden' | 'show'>

  // Login and account
  native_getUserInfo: Asked<ErpLoginContext>
  native_getLoginList: Asked<object[]>
  native_GetDeviceTypeName: Asked<{ brand: string; model: string; system_version: string }>
  native_removePassword: Told
  native_getPassword: Told
  native_getLogin: Told
  native_saveUserInfo: Told
  native_saveServer: Told
  native_getServer: Asked<object[]>
  native_changePasswordAfter: Told
  cancellation_signOut: Told
  native_layout: Told
  native_calltokenerr: Told
  native_calltokenoverdue: Told
  app_version: Asked<string>

  // Lists that the phone app keeps
  native_GetAPPInfo: Asked<unknown, keyof HostCache>
  native_SetInfoToAPP: Told<{ key: keyof HostCache; value: string }>
  native_saveFunctionList: Asked<object[]>
  native_editCommonUseComplete: Told
  native_getCarTree: Asked<CommandReply<{ items: VehicleTreeNode }>>
  native_getLineTree: Asked<CommandReply<{ items: VehicleTreeNode }>>
  native_getAllCar: Asked<{ id: number; vehicle_code: string; self_code: string; line_id: number }[]>
  native_getAllLine: Asked<{ ID: Id; Name: string }[]>
  /** Given one driver's id it answers a `HostDriver`. */
  native_getAllDriver: Asked<{ driver_id: Id; driver_name: string }[]>
  native_GetLineData: Asked<{ FirstStation_up: string; FirstStation_down: string }, Id>
  /** Positions are satellite coordinates. */
  native_getLineStation: Asked<
    { stationList: { Id: Id; Name: string; Latitude: Id; Longitude: Id }[] },
    Line & { i_type?: string; collect_type?: string }
  >
  native_getLineAnchor: Asked<{ coords: [latitude: number, longitude: number][] }, Line>
  /** For ids joined by ",". */
  native_getCarMessage: Asked<LiveVehicleMessage[]>

  // Position and clock
  /** Any text is a weak signal. */
  native_authLocation: Asked<string>
  /** "lat,lng" in satellite coordinates, '' without a fix; the host may report through `js_getGPS` instead. */
  native_getGPS: Asked<string>
  native_clockInComplete: Told
  native_Warranty: Told

  // Learning
  /** 200 passed, 400 failed, anything else is undecided. */
  faceVerification: Asked<Id, { group_id: string; user_id: Id; server_id: Id }>
  /** 1: videos may play without asking. */
  getStateJS: Asked<Id>
}

/** What the phone app calls on a page. */
export type PageHandler = 'clickBack' | 'js_getGPS' | 'homePageRefresh'

export interface HostDriver {
  driver_name: string
  work_id: Id
  phone: string
}

/** A vehicle as the phone app last heard of it. */
export interface LiveVehicleMessage {
  id: Id
  vehicle_code: string
  self_code: string
  speed: Id
  Ownername: string
  current_dispatch_time: string
  telephone: string
  gps_time: string
  VehicleState: Id
  /** "1" is online. */
  online: string
  /** The day's departure times joined by ",". */
  time_table: string
}
