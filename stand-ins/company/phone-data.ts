/*
 * Answers the calls that the phone app's pages make, from the company's vehicles, staff, lines and
 * trips. `phoneData` maps a call's name to a handler, which takes what the page sent and returns
 * the reply as a plain value. The handlers mostly rename fields into the spelling that the pages
 * read, so the odd keys are part of the reply's shape. Nothing is stored here: each call computes
 * its reply anew, and the live message of a vehicle depends on the time of the call.
 */
import { lineById, stationsOf } from './lines.ts'
import { driverById, staff } from './people.ts'
import { lineRecords } from './records.ts'
import { lineTree, type VehicleTreeNode, vehicleTree } from './trees.ts'
import { dayStart, tripsBetween, whereIs } from './trips.ts'
import { stateOf, type Vehicle, vehicleById, vehicles } from './vehicles.ts'

// biome-ignore lint/suspicious/noExplicitAny: each handler knows what its page sends
type Data = any

const commandReply = (items: unknown) => ({ content: { result: '200', describle: '查询成功', items } })
const flat = (node: VehicleTreeNode): VehicleTreeNode[] => [node, ...node.children.flatMap(flat)]
const DAY = 86_400_000
const clock = (time: number) => new Date(time).toTimeString().slice(0, 5)

/**
 * Whoever drives the current trip goes before the vehicle's usual driver, so after a change of
 * duty the page shows the person at the wheel. Without a driver, name and telephone are undefined.
 */
function liveMessage(vehicle: Vehicle) {
  const now = Date.now()
  const { speed, seen, online, departs, trip } = whereIs(vehicle, now)
  const driver = driverById(trip?.driverId ?? vehicle.driverId)
  // Today from midnight to its last millisecond; stopped trips don't appear in `time_table`.
  const own = tripsBetween(dayStart(now), dayStart(now) + DAY - 1, ({ vehicleId, stopped }) => vehicleId === vehicle.id && !stopped)
  return {
    id: vehicle.id,
    vehicle_code: vehicle.plate,
    self_code: vehicle.selfNumber,
    speed: String(speed),
    Ownername: driver?.name,
    current_dispatch_time: clock(departs),
    telephone: driver?.phone,
    gps_time: new Date(seen).toLocaleString('sv'),
    VehicleState: stateOf(vehicle),
    online: online ? '1' : '0',
    time_table: own.map((one) => clock(one.departs)).join(','),
  }
}

const stationList = ({ line_id, up_down_type }: Data) =>
  stationsOf(line_id, up_down_type).map(({ id, name, lat, lng }) => ({ Id: id, Name: name, Latitude: lat, Longitude: lng }))

const firstStation = (line: unknown, direction: number) => stationsOf(line, direction)[0]?.name ?? ''

const oneDriver = (id: string) => {
  const driver = driverById(id)
  return driver ? { driver_name: driver.name, work_id: driver.driverId, phone: driver.phone } : ''
}

/** Vehicles, drivers and lines as the phone app knows them; in screen tests `openApp(path, { host: phoneData })`. */
export const phoneData: Record<string, (data: Data) => unknown> = {
  native_getCarTree: () => commandReply(vehicleTree()),
  native_getLineTree: () => commandReply(lineTree()),
  native_getLineStation: (wanted) => ({ stationList: stationList(wanted) }),
  native_getLineAnchor: ({ line_id, up_down_type }) => ({
    coords: lineById(line_id)?.path[String(up_down_type) === '1' ? 2 : 1].map(({ lat, lng }) => [lat, lng]) ?? [],
  }),
  // Takes ids as one text with commas, or a single number. Ids that match no vehicle drop out, so
  // the reply can be shorter than the request.
  native_getCarMessage: (ids) =>
    String(ids)
      .split(',')
      .flatMap((id) => vehicleById(id) ?? [])
      .map(liveMessage),
  // Lists every node of the tree, parents before children. Only nodes whose id is a vehicle's get
  // `self_code` and `line_id`, the latter from the parent node.
  native_getAllCar: () =>
    flat(vehicleTree()).map(({ id, name, parent_id }) => {
      const vehicle = vehicles.find((one) => one.id === id)
      return { id, vehicle_code: name, ...(vehicle && { self_code: vehicle.selfNumber, line_id: parent_id }) }
    }),
  native_getAllDriver: (id) =>
    id ? oneDriver(id) : staff.flatMap(({ driverId, name }) => (driverId ? { driver_id: driverId, driver_name: name } : [])),
  native_getAllLine: () => lineRecords().map(({ id, name }) => ({ ID: id, Name: name })),
  native_GetLineData: (id) => ({ FirstStation_up: firstStation(id, 1), FirstStation_down: firstStation(id, 2) }),
}
