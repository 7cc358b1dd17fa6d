import { lineById, stationsOf } from './lines.ts'
import { driverById, staff } from './people.ts'
import { dayStart, momentText, startedAt, type Trip, tripsBetween } from './trips.ts'
import { vehicleById } from './vehicles.ts'

const HOUR = 3_600_000
export const alarmTypes = [
  { AlarmId: 201, AlarmName: '疲劳驾驶', Alarmtype: 2, AlarmShow: 1 },
  { AlarmId: 202, AlarmName: '车道偏离', Alarmtype: 2, AlarmShow: 1 },
  { AlarmId: 101, AlarmName: '超速', Alarmtype: 1, AlarmShow: 1 },
  { AlarmId: 102, AlarmName: '越站', Alarmtype: 1, AlarmShow: 1 },
  { AlarmId: 301, AlarmName: '摄像头遮挡', Alarmtype: 3, AlarmShow: 1 },
  { AlarmId: 401, AlarmName: '电压异常', Alarmtype: 4, AlarmShow: 1 },
]
export const handlingWays = [
  { id: 1, name: '电话提醒' },
  { id: 2, name: '安全教育' },
  { id: 3, name: '误报' },
]
export const handlers = Object.fromEntries(
  staff.filter(({ position }) => ['调度员', '安全员'].includes(position)).map(({ id, name }) => [id, name]),
)

export interface Handling {
  person: string
  way: string
  text: string
}
export const handlings = new Map<string, Handling>()

/** Every trip brings an alarm on its way. It stays the same when it is asked for again. */
function alarmOf(trip: Trip, picture: string, film: string) {
  const type = alarmTypes[trip.id % alarmTypes.length] as (typeof alarmTypes)[number]
  const time = startedAt(trip) + (3 + (trip.id % 12)) * 60_000
  const stops = stationsOf(trip.lineId, trip.direction)
  const handling = handlings.get(String(trip.id))
  const speed = 40 + (trip.id % 25)
  return {
    time,
    alarm: {
      ...{
        alarm_id: trip.id,
        ID: trip.vehicleId,
        grandcode: vehicleById(trip.vehicleId)?.plate ?? '',
        vehgroup: '清江公交公司-第一分公司-运营一队',
      },
      ...{ Alarmtype: type.Alarmtype, Alarm_name: type.AlarmName, Address: `${stops[trip.id % stops.length]?.name ?? ''}附近` },
      ...{ Postime: momentText(time), LineId: trip.lineId, Linename: lineById(trip.lineId)?.name ?? '' },
      ...{ Driver_id: trip.driverId, driver_name: driverById(trip.driverId)?.name ?? '', common_speed: 40, over_speed: String(speed) },
      ...{ AlarmJudge: 0, Remark: '', img_path: trip.id % 2 ? picture : '', vedio_path: trip.id % 2 ? film : '' },
      ...{ processperson: handling?.person ?? null, processway: handling?.way ?? null, processdescribe: handling?.text ?? '' },
    },
  }
}
export type Alarm = ReturnType<typeof alarmOf>['alarm']

export const alarmsBetween = (from: number, to: number, wanted: (trip: Trip) => boolean, picture: string, film: string): Alarm[] =>
  tripsBetween(Math.max(from - HOUR, dayStart(from) - 60 * 24 * HOUR), to, wanted)
    .map((trip) => alarmOf(trip, picture, film))
    .filter(({ time }) => time >= from && time <= Math.min(to, Date.now()))
    .map(({ alarm }) => alarm)
    .reverse()
