import type { VehicleLiveRecord } from '@/clients/dispatch/records'

/** Labels of the operating states, by code. */
const VEHICLE_STATES = '运营,修车,纠纷,加油,路堵,事故,请求排班,结束排班,故障,包车, ,停运,放空,请求通话,一键报警,换车'.split(',')

/** What a record says in words. A word whose source is missing or unreadable stays away. */
export interface VehicleWords {
  drivingState?: string
  videoState?: string
  videoOntimeSituation?: string
  VehicleSituation?: string
  carOnLine?: string
  carOutLineTime?: string
}
export type LiveVehicle = VehicleLiveRecord & VehicleWords

const DAY = 86_400

/** "2024-03-05 14:05:09" or the same with "/": web views disagree on what the built-in parser makes of it. */
export const datePieces = (text: string): number[] => text.split(/[-/ :]/).map(Number)

/** Seconds since a moment. Every month counts 30 days and every year 365, as the company's reports count them. */
function elapsedSeconds(text: string, now: Date): number {
  const [year = 0, month = 0, day = 0, hours = 0, minutes = 0, seconds = Number.NaN] = datePieces(text)
  const days = 365 * (now.getFullYear() - year) + 30 * (now.getMonth() + 1 - month) + (now.getDate() - day)
  return days * DAY + 3600 * (now.getHours() - hours) + 60 * (now.getMinutes() - minutes) + (now.getSeconds() - seconds)
}

function offlineFor(seconds: number): string | undefined {
  if (seconds < DAY) return '离线1天内'
  if (seconds <= 3 * DAY) return '离线1-3天内'
  return seconds > 3 * DAY ? '离线3天以上' : undefined
}

function videoSeen(seconds: number): string | undefined {
  if (seconds <= 300) return '监控在线'
  return seconds > 300 ? '监控离线' : undefined
}

/** A record holds texts; a number in place of one says the same. */
const isGiven = (value: unknown) => value != null && value !== ''
export const isOnline = ({ online }: Pick<VehicleLiveRecord, 'online'>): boolean => String(online) === '1'
/** By `online`; anything else says nothing. */
export const GPS: Record<string, string> = { 1: 'GPS在线', 0: 'GPS离线' }

export function describeVehicle(vehicle: VehicleLiveRecord, now: Date): VehicleWords {
  const { speed, VideoId, VideoOnTime, VehicleState, online, gps_time } = vehicle
  const words: VehicleWords = {}
  if (isGiven(speed)) words.drivingState = Number(speed) === 0 ? '停车中' : '行驶中'
  // An id of one character stands for "no device".
  if (isGiven(VideoId)) words.videoState = String(VideoId).length > 1 ? '已安装' : '未安装'
  if (VideoOnTime) words.videoOntimeSituation = videoSeen(elapsedSeconds(VideoOnTime, now))
  if (typeof VehicleState === 'number') words.VehicleSituation = VEHICLE_STATES[VehicleState]
  if (isGiven(online)) words.carOnLine = isOnline(vehicle) ? '在线' : '离线'
  if (words.carOnLine === '离线' && gps_time) words.carOutLineTime = offlineFor(elapsedSeconds(gps_time, now))
  return words
}
