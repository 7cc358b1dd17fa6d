import { stationsOf } from './lines.ts'
import { type Place, type Trip, tripNow, tripsBetween, whereIs } from './trips.ts'
import type { Vehicle } from './vehicles.ts'

/** A sign that a vehicle has sent on its way. */
export interface Sign extends Place {
  time: number
  /** Kilometres since the vehicle was new. */
  odometer: number
  /** Whether satellites told where it was. */
  located: boolean
}

const MINUTE = 60_000
const HOUR = 60 * MINUTE
/** A day has some ten thousand signs. */
const BETWEEN_SIGNS = 8000
const NEW_SINCE = new Date(2020, 0, 1).getTime()
const PER_KILOMETRE = 455_000

const ownTrips = (vehicle: Vehicle, from: number, to: number): Trip[] =>
  tripsBetween(from, to, (trip) => trip.vehicleId === vehicle.id && !trip.stopped)

/** On a few trips the vehicle loses its satellites for some minutes. */
const gapOf = (trip: Trip): [from: number, to: number] | undefined =>
  trip.id % 11 === 3 ? [trip.departs + 8 * MINUTE, trip.departs + 13 * MINUTE] : undefined
const isIn = (time: number, span?: [from: number, to: number]) => span !== undefined && time >= span[0] && time < span[1]

/** The time in which a vehicle stays on one trip. */
interface Stretch {
  from: number
  to: number
  trip?: Trip
  /** Metres from the trip's first station at its beginning, and those driven in it. */
  at: number
  driven: number
}

/** What a vehicle has done between two moments, as far as it has come. One that is silent has sent nothing. */
function stretchesOf(vehicle: Vehicle, from: number, to: number): Stretch[] {
  const end = Math.min(to, Date.now())
  if (vehicle.silentFor || end < from) return []
  const turns = ownTrips(vehicle, from - 2 * HOUR, end).flatMap(({ departs, free }) => [departs, free, departs + 2 * HOUR])
  const starts = [from, ...[...new Set(turns)].filter((time) => time > from && time < end).sort((a, b) => a - b)]
  return starts.map((start, i) => {
    const [trip, next] = [tripNow(vehicle.id, start), starts[i + 1] ?? end + 1]
    const { at } = whereIs(vehicle, start, trip)
    return { from: start, to: next, trip, at, driven: whereIs(vehicle, next - 1, trip).at - at }
  })
}

export function trackOf(vehicle: Vehicle, from: number, to: number): Sign[] {
  const signs: Sign[] = []
  let odometer = Math.round((from - NEW_SINCE) / PER_KILOMETRE)
  let time = from
  for (const { to: end, trip, at, driven } of stretchesOf(vehicle, from, to)) {
    for (; time < end; time += BETWEEN_SIGNS) {
      const place = whereIs(vehicle, time, trip)
      signs.push({ ...place, time, odometer: odometer + (place.at - at) / 1000, located: !(trip && isIn(time, gapOf(trip))) })
    }
    odometer += driven / 1000
  }
  return signs
}

/** Some time in which a vehicle drove too fast, or crept along. */
export interface SpeedSpan {
  from: number
  to: number
  /** The highest one of the span, and what was allowed. */
  speed: number
  limit: number
  lineId: number
  driverId: number
  /** The two stations between which it began. */
  road: string
}

const LIMIT = 60
const NEAR_SCHOOL = 40
const CREEPING = 15
const CREEPS_AT_LEAST = 56_000

const roadOf = ({ lineId, direction, station }: Place) =>
  stationsOf(lineId, direction)
    .slice(station - 1, station + 1)
    .map(({ name }) => name)
const isBusy = (time: number) => new Date(time).getHours() % 3 === 1
/** Towards schools and hospitals vehicles drive slowly in busy hours. */
const limitAt = (sign: Sign): number => (isBusy(sign.time) && /学|医院/.test(roadOf(sign)[1] ?? '') ? NEAR_SCHOOL : LIMIT)

function spansOf(signs: readonly Sign[], limit: (sign: Sign) => number, isMeant: (sign: Sign) => boolean): SpeedSpan[] {
  const spans: SpeedSpan[] = []
  let span: SpeedSpan | undefined
  for (const sign of signs) {
    if (!isMeant(sign)) span = undefined
    else if (span) Object.assign(span, { to: sign.time, speed: Math.max(span.speed, sign.speed) })
    else {
      const { time: from, speed, lineId, trip } = sign
      span = { from, to: from, speed, limit: limit(sign), lineId, driverId: trip?.driverId ?? 0, road: roadOf(sign).join('至') }
      spans.push(span)
    }
  }
  return spans
}

export const overspeeds = (signs: readonly Sign[]): SpeedSpan[] => spansOf(signs, limitAt, (sign) => sign.speed > limitAt(sign))

/** Between the ends of the line, in busy hours; what a stop alone takes isn't long enough. */
export const creepings = (signs: readonly Sign[]): SpeedSpan[] =>
  spansOf(
    signs,
    () => CREEPING,
    ({ speed, at, time, arrives }) => isBusy(time) && speed < CREEPING && at > 0 && time < arrives,
  ).filter(({ from, to }) => to - from >= CREEPS_AT_LEAST)

export interface TrackEvent {
  time: number
  text: string
  offline?: true
}
type Describe = (signs: readonly Sign[], trips: readonly Trip[], vehicle: Vehicle, nameOf: (driverId: number) => string) => TrackEvent[]

const minutesOf = (ms: number) => `${Math.round(ms / MINUTE)}分钟`

/** What the dispatch service notes on a vehicle's way, by the code under which it is asked for. */
const EVENTS: Record<string, Describe> = {
  startLocation: ([first]) => (first ? [{ time: first.time, text: `轨迹起点：${roadOf(first)[0]}附近` }] : []),
  endLocation(signs) {
    const last = signs.at(-1)
    return last ? [{ time: last.time, text: `轨迹终点：${roadOf(last)[0]}附近` }] : []
  },
  attendance: (_, trips, __, nameOf) =>
    trips.filter(({ seq }) => seq === 1).map(({ departs, driverId }) => ({ time: departs, text: `${nameOf(driverId)}上班考勤` })),
  offLine: (_, trips) =>
    trips.flatMap((trip) => {
      const gap = gapOf(trip)
      return gap ? { time: gap[0], text: `异常离线${minutesOf(gap[1] - gap[0])}`, offline: true as const } : []
    }),
  outStation: (_, trips) =>
    trips.flatMap(({ departs, arrives, from, to }) => [
      { time: departs, text: `驶出${from}` },
      { time: arrives, text: `驶入${to}` },
    ]),
  timeOut: (_, trips) =>
    trips
      .filter(({ late }) => late > 5 * MINUTE)
      .map(({ departs, late, from }) => ({ time: departs, text: `${from}停车超时${minutesOf(late)}` })),
  operationButton: (_, trips) => trips.map(({ departs, task }) => ({ time: departs, text: `按下营运键，开始任务${task}` })),
  overSpeed: (signs) =>
    overspeeds(signs).map(({ from, speed, limit, road }) => ({ time: from, text: `超速${speed}KM/H，限速${limit}KM/H：${road}` })),
  crossBorder: (_, trips, { lineId }) =>
    trips.filter((trip) => trip.lineId !== lineId).map(({ departs, from }) => ({ time: departs, text: `驶离本线路：${from}` })),
}

export function eventsOf(
  vehicle: Vehicle,
  signs: readonly Sign[],
  codes: readonly string[],
  nameOf: (driverId: number) => string,
): TrackEvent[] {
  const [from, to] = [signs[0]?.time ?? 0, signs.at(-1)?.time ?? 0]
  const trips = ownTrips(vehicle, from - 2 * HOUR, to)
  return codes
    .flatMap((code) => EVENTS[code]?.(signs, trips, vehicle, nameOf) ?? [])
    .filter(({ time }) => time >= from && time <= to)
    .sort((a, b) => a.time - b.time)
}

/** Milliseconds without satellites. */
export const unlocatedFor = (signs: readonly Sign[]): number => signs.filter(({ located }) => !located).length * BETWEEN_SIGNS
