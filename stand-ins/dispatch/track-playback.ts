/*
 * Tells where a vehicle was during a span of time. After the vehicle and the span have been
 * checked, the signs from trackOf become the points of the track, and the same signs give the
 * totals, the speeds, the timeline and the spans driven too fast or too slowly. These figures use
 * the full list; only the points are thinned out when repeatPoint is set.
 */
import type { TrackPoint, TrackReply } from '../../src/clients/dispatch/track.ts'
import { type Answers, Refusal } from '../answers.ts'
import { lineById, stationsOf } from '../company/lines.ts'
import { driverById } from '../company/people.ts'
import { creepings, eventsOf, overspeeds, type Sign, type SpeedSpan, trackOf, unlocatedFor } from '../company/tracks.ts'
import { momentText, timeOf } from '../company/trips.ts'
import { vehicleById } from '../company/vehicles.ts'

const driverName = (id: unknown) => driverById(id)?.name ?? ''

/**
 * Stations count from 1, so station 3 is at index 2. A sign without a location gets 0 for both
 * coordinates, no station name and 无定位, whatever its speed.
 */
function pointOf({ time, lat, lng, speed, odometer, located, trip, lineId, direction, station }: Sign): TrackPoint {
  return {
    ...(located ? { Lat: lat, Lng: lng } : { Lat: 0, Lng: 0 }),
    GpsTime: momentText(time),
    Speed: speed,
    Odometer: odometer.toFixed(1),
    DriverName: driverName(trip?.driverId),
    NearStationName: located ? (stationsOf(lineId, direction)[station - 1]?.name ?? '') : '',
    RunState: located ? (speed ? '行驶' : '停车') : '无定位',
  }
}

const speedRecord = ({ from, to, speed, limit, lineId, driverId, road }: SpeedSpan) => ({
  drivername: driverName(driverId),
  linename: lineById(lineId)?.name ?? '',
  limitSpeed: limit,
  speed,
  fromTime: momentText(from),
  toTime: momentText(to),
  roadSection: road,
})

/** A standing vehicle's first and last sign say all. */
const isRepeated = ({ at, departs }: Sign, i: number, signs: readonly Sign[]) =>
  [signs[i - 1], signs[i + 1]].every((other) => other?.at === at && other.departs === departs)

/** Where vehicles were. */
export const trackPlayback: Answers = {
  get_vehicle_trick({ data }) {
    const vehicle = vehicleById(data.vehicleID)
    if (!vehicle) throw new Refusal('没有这辆车')
    const [from, to] = [timeOf(data.beginTime), timeOf(data.endTime)]
    // NaN from an unreadable time fails the comparison and is refused here, as is an end equal to
    // the start.
    if (!(to > from)) throw new Refusal('请选择正确的时间段')
    // The span may end later than now, but it must not begin later.
    if (from > Date.now()) throw new Refusal('该时间段没有轨迹')
    // The distance is the last odometer reading less the first, so the signs have to be in order
    // of time. isRepeated needs that order too, as it compares neighbours.
    const signs = trackOf(vehicle, from, to)
    // Signs with speed 0 are left out of the average: 0, 30 and 40 give 35.0. If none remain, the
    // sum below is skipped, since reduce without a starting value throws on an empty list.
    const speeds = signs.map(({ speed }) => speed).filter(Boolean)
    // This is in milliseconds: 90000 is shown as 2分钟, and 0 as an empty text.
    const offline = unlocatedFor(signs)
    const items: TrackReply = {
      all_odometer: ((signs.at(-1)?.odometer ?? 0) - (signs[0]?.odometer ?? 0)).toFixed(2),
      avg_speed: speeds.length ? (speeds.reduce((sum, speed) => sum + speed) / speeds.length).toFixed(1) : '0',
      max_speed: speeds.reduce((most, speed) => Math.max(most, speed), 0),
      abnormal_offline_time: offline ? `${Math.round(offline / 60_000)}分钟` : '',
      timeline: eventsOf(vehicle, signs, String(data.keyEvents).split(','), driverName).map(({ time, text, offline = false }) => ({
        begin_datetime: momentText(time).replace(' ', 'T'),
        describe: text,
        is_abnormal_offline: offline,
      })),
      tricks_data: (data.repeatPoint ? signs.filter((sign, i) => !isRepeated(sign, i, signs)) : signs).map(pointOf),
      overspeed_data: overspeeds(signs).map(speedRecord),
      slow_data: creepings(signs).map(speedRecord),
    }
    return { items }
  },
}
