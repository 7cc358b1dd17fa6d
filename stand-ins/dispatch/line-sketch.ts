/*
 * Answers passengers' questions about a line: its stations, the vehicles between them, and how far
 * the next ones are. Handlers combine the fixed station list with whereIs, which places each
 * vehicle at the moment of the request, so nothing is kept between calls. Ids are compared as text
 * because requests may carry them as strings. Points meant for a map go through onMap first.
 */
import { toMapCoordinates } from '../../src/clients/map/coordinates.ts'
import { type Answers, Refusal } from '../answers.ts'
import { lineById, metresBetween, type Point, type Station, stations, stationsOf } from '../company/lines.ts'
import { dayStart, hasLeft, isOfKind, type Place, tripsBetween, whereIs } from '../company/trips.ts'
import { stateOf, type Vehicle, vehicles } from '../company/vehicles.ts'

interface Driven {
  vehicle: Vehicle
  place: Place
}

/** The vehicles that drive on a line now, whoever was planned for it. */
const vehiclesOn = (lineId: unknown): Driven[] =>
  vehicles.map((vehicle) => ({ vehicle, place: whereIs(vehicle) })).filter(({ place }) => String(place.lineId) === String(lineId))
/**
 * An undefined direction matches no vehicle, so callers may pass one on from an unknown station.
 */
const vehiclesOnWay = (lineId: unknown, direction: unknown) =>
  vehiclesOn(lineId).filter(({ place }) => String(place.direction) === String(direction))

const onMap = (point: Point) => {
  const { lat, lon } = toMapCoordinates(point.lat, point.lng)
  return { lon_abc: lon, lat_abc: lat }
}
const stationById = (id: unknown) => stations.find((station) => String(station.id) === String(id))

/** 2 operating, 3 not operating, 0 offline. */
const kindOf = ({ vehicle, place }: Driven) => (place.online ? (stateOf(vehicle) ? 3 : 2) : 0)

/** The next vehicles to come to a station, the nearest first. */
const comingTo = (station: Station) =>
  vehiclesOnWay(station.lineId, station.direction)
    .filter(({ place }) => place.online && place.at < station.at)
    .sort((a, b) => b.place.at - a.place.at)
    .map(({ place }) => ({ cnt: station.seq - place.station, dist: station.at - place.at, sp: place.speed }))

/** Lines as passengers know them: stations and the vehicles between them. */
export const lineSketch: Answers = {
  // idx counts stations from zero while place.station counts from one: a vehicle at station 3 gets
  // "2". rat is the place's toNext as text with two decimals.
  get_Line_Vehicles: ({ data }) => ({
    items: vehiclesOnWay(data.line_id, data.up_down).map((driven) => ({
      vid: driven.vehicle.id,
      vcode: driven.vehicle.selfNumber,
      idx: String(driven.place.station - 1),
      rat: driven.place.toNext.toFixed(2),
      on: kindOf(driven),
    })),
  }),

  get_current_line_info({ data }) {
    const line = lineById(data.line_id)
    if (!line) throw new Refusal('线路不存在')
    const own = vehiclesOn(line.id)
    const count = (wanted: (driven: Driven) => boolean) => String(own.filter(wanted).length)
    // Trips planned from midnight until now; those later today aren't counted in either total.
    const due = tripsBetween(dayStart(Date.now()), Date.now(), ({ lineId }) => lineId === line.id)
    // The arrow passes only the trip; given directly, hasLeft would also receive the index from
    // filter.
    const left = due.filter((trip) => hasLeft(trip))
    // VehicleCount includes offline vehicles, while the counts up and down take only online ones,
    // so these two can add up to less.
    return {
      VehicleCount: String(own.length),
      VehicleCountUP: count(({ place }) => place.online && place.direction === 1),
      VehicleCountDown: count(({ place }) => place.online && place.direction === 2),
      VehicleCountOperationOff: count(({ vehicle, place }) => !place.online && !stateOf(vehicle)),
      VehicleCountOff: count(({ place }) => !place.online),
      CompleteDispatchCount: left.length,
      CurrentDispatchCount: due.length,
      CurrentCompleteDispatchCount: left.filter((trip) => !isOfKind(trip, 2) && !isOfKind(trip, 3)).length,
      current_start_dispatch_count: left.length,
      ...{ FirstDispatchUp: line.firstBus, LastDispatchUp: line.lastBus },
      ...{ FirstDispatchDown: line.firstBus, LastDispatchDown: line.lastBus },
    }
  },

  get_station_lines({ data }) {
    const station = stationById(data.station_id)
    if (!station) throw new Refusal('站点不存在')
    // Each line has station entries of its own, so lines that share a stop are found by its name.
    // The set merges the entries of a line's two directions.
    const there = new Set(stations.filter(({ name }) => name === station.name).map(({ lineId }) => lineById(lineId)?.name))
    return { items: { station_name: station.name, station_direction: station.direction === 1 ? '上行' : '下行', list_lines: [...there] } }
  },

  get_line_station({ data }) {
    const here = { lat: Number(data.latitude), lng: Number(data.longitude) }
    // Sorting a copy matters: sort works in place and would reorder the stations shared with the
    // other modules.
    const [nearest] = [...stations].sort((a, b) => metresBetween(a, here) - metresBetween(b, here))
    return { data: nearest ? [{ id: nearest.id, name: nearest.name }] : [] }
  },

  get_stationinfo_by_line({ data }) {
    // An unknown line gives empty times instead of an error. Both directions share the same first
    // and last bus.
    const { firstBus = '', lastBus = '' } = lineById(data.lineid) ?? {}
    return {
      items: stationsOf(data.lineid, data.type).map((station) => ({
        name: `${station.name}${station.direction === 1 ? '上行' : '下行'}`,
        stationid: station.id,
        ...onMap(station),
      })),
      ...{ starttimeup: firstBus, endtimeup: lastBus, starttimedown: firstBus, endtimedown: lastBus },
    }
  },
  get_polygon_anchor_ex: ({ data }) => ({ items: lineById(data.lineid)?.path[1].map(onMap) ?? [] }),
  // The direction is taken from the last station, so an unknown station gives an empty list.
  get_line_vehicles_map: ({ data }) => ({
    items: vehiclesOnWay(data.line_id, stationById(data.last_station_id)?.direction).map(({ place }) => {
      const { lon_abc: lon, lat_abc: lat } = onMap(place)
      return { lon, lat }
    }),
  }),
  // Vehicles come nearest first, and those offline or already at the station or past it are left
  // out. For a station with seq 8 at 5000, a vehicle at station 6 and 4200 gives cnt 2 and dist
  // 800.
  get_line_station_nearVehicle_ex: ({ data }) => ({
    items: data.items.flatMap(({ current_station_id }: { current_station_id: unknown }) => {
      const station = stationById(current_station_id)
      // Unknown stations are dropped, so the answer can be shorter than the request; match by
      // stationid, not by position.
      return station ? [{ stationid: station.id, nearVehicles: comingTo(station) }] : []
    }),
  }),
}
