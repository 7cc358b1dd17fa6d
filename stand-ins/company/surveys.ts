import { type Direction, lineById, type Point, placeOn, type Station, stations, stationsOf } from './lines.ts'

/** The points of a station, by the numbers under which they are measured. */
const POINTS = { 1: 'enter', 2: 'middle', 3: 'out' } as const
type PointName = (typeof POINTS)[keyof typeof POINTS]

/** What surveyors know of a station besides its place. */
interface Survey {
  fullName: string
  enter: Point
  out: Point
  measured: Record<PointName, boolean>
  azimuth: number
  radius: number
  remark: string
}

const NOWHERE: Point = { lat: 0, lng: 0 }
const surveys = new Map<number, Survey>()
/** Somebody is on the way along the first line: its last stations are still to be measured, its first ones have all their points. */
const [FULLY, PARTLY] = [3, 10]

function surveyOf(station: Station): Survey {
  const known = surveys.get(station.id)
  if (known) return known
  const { name, lineId, direction, seq, at } = station
  const path = lineById(lineId)?.path[direction] ?? []
  const isUnderWay = station.id < 1200
  const fully = isUnderWay && seq <= FULLY
  const around = (metres: number): Point => {
    if (!fully) return NOWHERE
    const { lat, lng } = placeOn(path, Math.max(at + metres, 0))
    return { lat, lng }
  }
  const survey: Survey = {
    fullName: `${name}${direction === 2 ? '下行' : '上行'}`,
    enter: around(-25),
    out: around(25),
    measured: { enter: fully, middle: !isUnderWay || seq <= PARTLY, out: fully },
    azimuth: Math.round(placeOn(path, at).angle),
    radius: 50,
    remark: '',
  }
  surveys.set(station.id, survey)
  return survey
}

/** Degrees are kept to the tenth of a metre. */
const exact = (degrees: number) => Number(degrees.toFixed(6))
const measuredText = (measured: boolean) => (measured ? '已采集' : '未采集')

/** A station as the dispatch service sends it. */
export function stationRecord(station: Station) {
  const { fullName, enter, out, measured, azimuth, radius } = surveyOf(station)
  return {
    station_id: station.id,
    line_id: station.lineId,
    station_name: fullName,
    simple_name: station.name,
    i_seq: station.seq,
    i_type: station.direction,
    ...{ lat: exact(station.lat), lng: exact(station.lng), an_state: measuredText(measured.middle) },
    ...{ enter_lat: exact(enter.lat), enter_lng: exact(enter.lng), enter_an_state: measuredText(measured.enter) },
    ...{ out_lat: exact(out.lat), out_lng: exact(out.lng), out_an_state: measuredText(measured.out) },
    azimuth,
    radius,
  }
}

export const stationById = (id: unknown): Station | undefined => stations.find((station) => String(station.id) === String(id))

/** Somebody stands at the station and measures one of its points. */
export function measure(station: Station, kind: unknown, place: Point, angle: number): void {
  const point = POINTS[Number(kind) as keyof typeof POINTS] ?? 'middle'
  const survey = surveyOf(station)
  if (point === 'middle') Object.assign(station, place)
  else survey[point] = place
  survey.measured[point] = true
  if (Number.isFinite(angle)) survey.azimuth = angle
}

/** Gives a direction these stations, in this order. Buses keep to the road: the stations share its metres. */
export function arrange(lineId: number, direction: Direction, order: readonly Station[]): void {
  const metres = order.map(({ at }) => at).sort((a, b) => a - b)
  for (const [i, station] of order.entries()) Object.assign(station, { seq: i + 1, at: metres[i] })
  const others = stations.filter((station) => station.lineId !== lineId || station.direction !== direction)
  stations.splice(0, stations.length, ...others, ...order)
}

export interface Entered {
  name: string
  fullName: string
  enter?: Point
  middle?: Point
  out?: Point
  azimuth?: number
  radius: number
  remark: string
}

/** Writes what was typed. A point with a position counts as measured. */
export function correct(station: Station, entered: Entered): void {
  const { name, fullName, enter = NOWHERE, middle = NOWHERE, out = NOWHERE, azimuth = 0, radius, remark } = entered
  Object.assign(station, { name, ...middle })
  const isPlace = ({ lat, lng }: Point) => Boolean(lat && lng)
  const measured = { enter: isPlace(enter), middle: isPlace(middle), out: isPlace(out) }
  surveys.set(station.id, { fullName: fullName || name, enter, out, measured, azimuth, radius, remark })
}

let added = 0

/** `seq` is the place that the new station gets in its direction, from 1; beyond the end it is the last one. */
export function addStation(lineId: number, direction: Direction, seq: number, entered: Entered): void {
  const order = stationsOf(lineId, direction)
  const place = Math.min(Math.max(seq - 1, 0), order.length)
  const before = order[place - 1]?.at ?? order[place]?.at ?? 0
  const at = (before + (order[place]?.at ?? before)) / 2
  const station: Station = { id: 900_000 + ++added, name: entered.name, lineId, direction, seq, at, ...NOWHERE }
  order.splice(place, 0, station)
  correct(station, entered)
  arrange(lineId, direction, order)
}
