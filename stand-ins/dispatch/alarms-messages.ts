/*
 * Lists and counts vehicle alarms, records how one was dealt with, and takes drivers' appeals.
 * Alarms aren't kept here: handlers ask alarmsBetween for those of a time window, with media links
 * built on the request's own host. What lasts between requests is the imported handlings map, with
 * one entry at most for an alarm, and the list of appeals, newest first.
 */
import { type Answers, type Ask, Refusal } from '../answers.ts'
import { type Alarm, alarmsBetween, alarmTypes, handlers, handlings, handlingWays } from '../company/alarms.ts'
import { driverById } from '../company/people.ts'
import { momentText, timeOf, tripById } from '../company/trips.ts'

const film = ({ request }: Ask) => new URL('/stand-ins/media/lesson.mp4', request.url).href
const picture = ({ request }: Ask) => new URL('/weixin/image/busmap.png', request.url).href

interface Appeal {
  ID: number
  driverId: string
  alarm: Alarm
  Complaint_time: string
  Remark: string
  img_path: string
  review?: { by: string; at: string; result: 1 | 2; text: string }
}
const appeals: Appeal[] = []

/**
 * Flattens an appeal and its alarm into one answer. The rest in own passes on fields not named
 * here, so a field added to Appeal reaches the client too. Without a review, Process_result is 0.
 */
const record = ({ ID, driverId, alarm, review, ...own }: Appeal) => ({
  ...{ ID, object_id: 1060, Driver_name: driverById(driverId)?.name ?? '', ...own },
  ...{ vehicle_code: alarm.grandcode, vehicle_group: alarm.vehgroup, Alarm_name: alarm.Alarm_name, alarm_time: alarm.Postime },
  ...{ over_speed: alarm.over_speed, common_speed: alarm.common_speed, alarm_img_path: alarm.img_path, alarm_video_path: alarm.vedio_path },
  ...{ Process_person: review?.by ?? null, Process_time: review?.at ?? '', Process_result: review?.result ?? 0 },
  ...{ Process_describe: review?.text ?? '', processway: alarm.processway },
})

/**
 * Takes the alarm id as a trip id and searches from an hour before departure to two hours after
 * arrival, keeping only that trip. An unknown trip gives an empty list, so it ends in the same
 * refusal as a trip without an alarm.
 */
function find(ask: Ask, id: unknown): Alarm {
  const trip = tripById(id)
  const [alarm] = trip
    ? alarmsBetween(trip.departs - 3_600_000, trip.arrives + 7_200_000, (one) => one === trip, picture(ask), film(ask))
    : []
  if (!alarm) throw new Refusal('报警不存在')
  return alarm
}

/** Vehicle alarms and appeals against them. */
export const alarmsMessages: Answers = {
  GetAlarmData(ask) {
    const { begindt, enddt, Alarmtype, strid, driver_id, alarmId, solved, handleId } = ask.data
    // When strid is given the ids are vehicles, otherwise drivers.
    const ids = new Set(String(strid ?? driver_id ?? '').split(','))
    const found = alarmsBetween(
      timeOf(begindt),
      timeOf(enddt),
      (trip) => ids.has(String(strid === undefined ? trip.driverId : trip.vehicleId)),
      picture(ask),
      film(ask),
    )
    // alarmId comes as the JSON text of a type's AlarmId; one that matches no type switches this
    // filter off.
    const type = alarmTypes.find(({ AlarmId }) => JSON.stringify(AlarmId) === alarmId)
    // Counts cover all that was found, before the filters below, so choosing a type or handler
    // doesn't change them. For solved, 1 keeps handled alarms, another nonzero number unhandled
    // ones, and 0 both.
    const count = (kind: number) => found.filter((one) => one.Alarmtype === kind).length
    return {
      describle: '查询成功',
      obj_ret: {
        alarmlist: found.filter(
          (one) =>
            one.Alarmtype === Number(Alarmtype) &&
            (!type || one.Alarm_name === type.AlarmName) &&
            (!Number(solved) || (Number(solved) === 1) === (one.processway !== null)) &&
            (!handleId || one.processperson === handlers[handleId]),
        ),
        ...{ active_count: count(2), operate_count: count(1), hardware_count: count(3), other_count: count(4) },
      },
    }
  },
  getAlarmType: () => ({ obj_ret: alarmTypes }),
  getGroupUser: () => ({ obj_ret: handlers }),
  SelectAlarmFromSql: () => ({ obj_ret: handlingWays }),
  InsertVehAlarmMessage_ex(ask) {
    const { VehicleId, OccurrenceTime, HandlePrson, HandleType, Describe } = ask.data.vehAlarm
    const at = timeOf(OccurrenceTime)
    // The window spans 999 ms, so a time text without milliseconds still finds an alarm within
    // that second.
    const [alarm] = alarmsBetween(at, at + 999, (trip) => String(trip.vehicleId) === String(VehicleId), picture(ask), film(ask))
    const way = handlingWays.find(({ id }) => String(id) === String(HandleType))
    // An alarm that already has a handling gets 0 and keeps its first one.
    if (!alarm || !way || !handlers[HandlePrson] || handlings.has(String(alarm.alarm_id))) return { obj_ret: 0 }
    handlings.set(String(alarm.alarm_id), { person: handlers[HandlePrson], way: way.name, text: Describe ?? '' })
    return { obj_ret: 1 }
  },

  InsertAlarmComplaint(ask) {
    const { alarm_id, driver_id, c_bz, image_url = '' } = ask.data
    const alarm = find(ask, alarm_id)
    if (String(alarm.Driver_id) !== String(driver_id)) throw new Refusal('只能申诉本人的报警')
    if (appeals.some((one) => one.alarm.alarm_id === alarm.alarm_id)) throw new Refusal('该报警已申诉')
    const time = momentText(Date.now())
    // Appeals are never removed, so length + 1 stays unique: after two, the next ID is 3.
    const appeal = { ID: appeals.length + 1, driverId: String(driver_id), alarm, Complaint_time: time, Remark: c_bz, img_path: image_url }
    appeals.unshift(appeal)
    return { obj_ret: record(appeal) }
  },
  SelectAlarmComplaint: ({ data }) => ({
    describle: '查询成功',
    obj_ret: appeals
      .filter(({ driverId }) => data.driver_id === undefined || driverId === String(data.driver_id))
      .map(record)
      .filter((one) => [one.Driver_name, one.vehicle_code, one.Alarm_name].some((text) => text.includes(data.content ?? ''))),
  }),
  SelectAlarmComplaintByID({ data }) {
    const found = appeals.find(({ ID }) => String(ID) === String(data.i_id))
    if (!found) throw new Refusal('申诉不存在')
    return { obj_ret: record(found) }
  },
}
