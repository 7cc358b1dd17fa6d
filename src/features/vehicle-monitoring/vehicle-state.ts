import type { VehicleLiveRecord } from '@/clients/dispatch/records'

/** Labels of the operating states, by code. */
const VEHICLE_STATES = [
  '运营',
  '修车',
  '纠纷',
  '加油',
  '路堵',
  '事故',
  '请求排班',
  '结束排班',
  '故障',
  '包车',
  ' ',
  '停运',
  '放空',
  '请求通话',
  '一键报警',
  '换车',
]

/** What a record says in words. A word whose source is missing stays away. */
export interface VehicleWords {
  drivingState?: '行驶中' | '停车中'
  videoState?: '已安装' | '未安装'
  videoOntimeSituation?: '监控在线' | '监控离线'
  VehicleSituation?: string
  carOnLine?: '在线' | '离线'
  carOutLineTime?: '离线1天内' | '离线1-3天内' | '离线3天以上'
}
export type LiveVehicle = VehicleLiveRecord & VehicleWords

const DAY = 86_400

/** "2024-03-05 14:05:09" or the same with "/": no built-in parsing, which web views do differently. */
export const datePieces = (text: string): number[] => text.split(/[-/ :]/).map(Number)

/** Seconds since a moment. Every month counts 30 days and every year 365, here as in the service's own reports. */
export function elapsedSeconds(text: string, now: Date): number {
  const [year = 0, month = 0, day = 0, hours = 0, minutes = 0, seconds = Number.NaN] = datePieces(text)
  const days = 365 * (now.getFullYear() - year) + 30 * (now.getMonth() + 1 - month) + (now.getDate() - day)
  return days * DAY + 3600 * (now.getHours() - hours) + 60 * (now.getMinutes() - minutes) + (now.getSeconds() - seconds)
}

/** The words for a span; none for one that can't be read. */
function spanWord<T>(seconds: number, words: [below: number, word: T][]): T | undefined {
  return words.find(([below]) => seconds < below)?.[1]
}

export function describeVehicle({ speed, VideoId, VideoOnTime, VehicleState, online, gps_time }: VehicleLiveRecord, now: Date): VehicleWords {
  const words: VehicleWords = {}
  if (speed) words.drivingState = Number(speed) === 0 ? '停车中' : '行驶中'
  // An id of one character stands for "no device".
  if (VideoId) words.videoState = VideoId.length > 1 ? '已安装' : '未安装'
  if (VideoOnTime) words.videoOntimeSituation = elapsedSeconds(VideoOnTime, now) > 300 ? '监控离线' : '监控在线'
  if (typeof VehicleState === 'number') words.VehicleSituation = VEHICLE_STATES[VehicleState]
  if (online) words.carOnLine = online === '1' ? '在线' : '离线'
  if (words.carOnLine === '离线' && gps_time) words.carOutLineTime = offlineFor(elapsedSeconds(gps_time, now))
  return words
}
