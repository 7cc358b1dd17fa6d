/*
 * Shows dispatchers where vehicles are and sends messages to them. Live records are put together
 * at each request from the vehicle, its driver and the place whereIs gives for that moment; the
 * line follows from the place, not from the plan. Sent messages are handed to noteMessage, so this
 * module keeps no state of its own.
 */
import { toMapCoordinates } from '../../src/clients/map/coordinates.ts'
import { type Answers, Refusal } from '../answers.ts'
import { companies, lineById, stationsOf } from '../company/lines.ts'
import { driverById } from '../company/people.ts'
import { lineTree, vehicleTree } from '../company/trees.ts'
import { endOf, timeOf, tripsBetween, whereIs } from '../company/trips.ts'
import { stateOf, type Vehicle, vehicleById, vehicles } from '../company/vehicles.ts'
import { noteMessage } from './trips.ts'

/**
 * The Swedish locale writes dates as 2024-05-01 08:30:00, which is why liveRecord can cut the hour
 * and minute out with slice(11, 16).
 */
const moment = (time: number) => new Date(time).toLocaleString('sv')

/** Video devices that are missing or silent, by place among all vehicles. */
const VIDEO: Record<number, { id: string; silentFor: number }> = { 1: { id: '0', silentFor: 0 }, 7: { id: 'V1202', silentFor: 900_000 } }

function liveRecord(vehicle: Vehicle, time: number) {
  const place = whereIs(vehicle, time)
  const line = lineById(place.lineId)
  const driver = driverById(vehicle.driverId)
  const number = vehicles.indexOf(vehicle)
  // Vehicles without an entry in VIDEO get a device named after their own number, silent for as
  // long as the vehicle. The one-character id "0" stands for no device, so the length checks below
  // leave its time and type empty.
  const video = VIDEO[number] ?? { id: `V${vehicle.selfNumber}`, silentFor: vehicle.silentFor }
  const { lat, lon } = toMapCoordinates(place.lat, place.lng)
  // place.station counts from one and the array from zero.
  const nearest = stationsOf(place.lineId, place.direction)[place.station - 1]
  // Positions go out twice: lat and lng as they are, lat_abc and lng_abc converted for the map.
  // today_mile grows with the minutes since midnight UTC divided by 8, so at 08:00 UTC it is 480 /
  // 8 = "60.0".
  return {
    id: vehicle.id,
    vehicle_code: vehicle.plate,
    self_code: vehicle.selfNumber,
    line_id: place.lineId,
    line_name: line?.name,
    group_name: companies.find(({ id }) => id === line?.companyId)?.name,
    Ownername: `${driver?.name}(${driver?.phone})`,
    current_dispatch_time: moment(place.departs).slice(11, 16),
    station_name: nearest?.name,
    speed: String(place.speed),
    gps_time: moment(place.seen),
    online: place.online ? '1' : '0',
    VehicleState: stateOf(vehicle),
    VideoId: video.id,
    VideoOnTime: video.id.length > 1 ? moment(time - video.silentFor).replace(/-/g, '/') : '',
    angle: Math.round(place.angle),
    lat: place.lat,
    lng: place.lng,
    lat_abc: lat,
    lng_abc: lon,
    sim_code: `1440000${vehicle.selfNumber}`,
    terminal_code: `T${vehicle.selfNumber}`,
    program_date: 'V3.2.1',
    broadcast_date: 'V1.8.0',
    today_mile: (((time / 60_000) % 1440) / 8).toFixed(1),
    vehicle_term_name: '部标808',
    video_type_name: video.id.length > 1 ? '高清四路' : '',
  }
}

const customMessages = [
  { ID: 1, msg: '前方路段拥堵,请注意避让', i_creator: 1003 },
  { ID: 2, msg: '请按时发车,保持车距', i_creator: 1003 },
  { ID: 3, msg: '雨天路滑,请减速慢行', i_creator: 1003 },
]

export const monitoring: Answers = {
  get_safe_vehtree: () => ({ items: vehicleTree() }),
  get_line_tree_for_app: () => ({ items: lineTree() }),

  get_user_vehicle({ data }) {
    const found = String(data.vehicle_id).split(',').map(vehicleById)
    // Unknown ids are skipped, so the list may be shorter than the one asked for.
    return { items: found.flatMap((vehicle) => (vehicle ? liveRecord(vehicle, Date.now()) : [])) }
  },
  get_driver_vehicle({ head, data }) {
    // The driver comes from the request head, not from the data; each vehicle is then listed once,
    // in the order of first use.
    const trips = tripsBetween(timeOf(data.begin_time), endOf(data.end_time), (trip) => String(trip.driverId) === String(head.driver_id))
    const driven = [...new Set(trips.map(({ vehicleId }) => vehicleId))]
    return { items: driven.map((id) => ({ vehicle_id: id, vehicle_name: vehicleById(id)?.plate })) }
  },
  get_address({ data }) {
    // A latitude that is zero, empty or not a number is refused. Otherwise the house number comes
    // from the longitude: 115.123 gives 115123 % 300 = 223.
    if (!Number(data.lat)) throw new Refusal('没有该位置的地址')
    return { items: `清江市江南区药都大道${Math.round(Number(data.lng) * 1000) % 300}号附近` }
  },

  get_line_anchor_info({ data }) {
    // An unknown line gives an empty list. These points aren't converted for the map.
    const path = lineById(data.line_id)?.path[String(data.up_down_type) === '1' ? 2 : 1] ?? []
    return { items: path.map(({ lat, lng }) => ({ Lat: lat, Lon: lng })) }
  },

  get_custom_sms: () => ({ items: customMessages }),
  send_vehicle_sms({ data, person }) {
    // Drivers are refused as well as unknown people; this must come before the message is noted.
    if (!person || person.driverId) throw new Refusal('您没有发送短信的权限')
    noteMessage(data.vehicle_list, String(data.content))
    // The set counts a repeated vehicle once: "5,5,7" reports two.
    return { describle: `已发送给${new Set(String(data.vehicle_list).split(',')).size}辆车` }
  },
  send_sms_info: () => ({}),
}
