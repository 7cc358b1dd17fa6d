import { command, commandClient } from './command'
import type { Id } from './records'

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
