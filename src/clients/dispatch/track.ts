import { command, commandClient } from './command'
import type { Id, VehicleLiveRecord } from './records'

export const TrackCommandClient = commandClient(
  { envelope: 'Server', address: 'serviceURL', method: 'get', timeout: 15_000 },
  {
    get_vehicle_trick: command<
      { vehicleID: Id; beginTime: string; endTime: string; repeatPoint: boolean; keyEvents: string },
      { items: TrackReply }
    >(),
    /** The address of a satellite position, as text. */
    get_address: command<{ lat: Id; lng: Id }, { items: string }>(),
  },
)

/** One vehicle's track over a period. */
export interface TrackReply {
  all_odometer: Id
  avg_speed: Id
  max_speed: Id
  abnormal_offline_time: string
  timeline: KeyEvent[]
  tricks_data: TrackPoint[]
  overspeed_data: SpeedRecord[]
  slow_data: SpeedRecord[]
}

/** In satellite coordinates. */
export interface TrackPoint {
  Lat: number
  Lng: number
  GpsTime: string
  Speed: Id
  Odometer: Id
  DriverName: string
  NearStationName: string
  RunState: string
}

export interface KeyEvent {
  begin_datetime: string
  describe: string
  is_abnormal_offline: boolean
}

export interface SpeedRecord {
  drivername: string
  linename: string
  limitSpeed: Id
  speed: Id
  fromTime: string
  toTime: string
  roadSection: string
}

/** The vehicle and the period of the track loaded last, for the next screen. */
export interface TrackedVehicle {
  /** As the user picked it. */
  carName: string
  vehicleID: Id
  mesItem: VehicleLiveRecord
  beginTime: string
  endTime: string
}

/** A stretch of a track that is to be seen on the map. */
export interface TrackSpan {
  vehicle_code: string
  vehicle_id: Id
  fromTime: string
  toTime: string
}
