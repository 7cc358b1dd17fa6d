import { reactive } from 'vue'
import { type Line, lineById, placeOn, type Station, stations } from '../company/lines.ts'

/** Where the phone is, and how well it knows. */
export const position = reactive({
  stationId: (stations[0] as Station).id,
  signal: 'walking' as 'walking' | 'standing' | 'weak' | 'none',
  since: Date.now(),
})

/** "lat,lng,azimuth" as the phone reports it; '' without a fix. Walking leads along the station's line. */
export function fix(now = Date.now()): string {
  if (position.signal === 'none') return ''
  const station = (stations.find(({ id }) => id === position.stationId) ?? stations[0]) as Station
  const walked = position.signal === 'walking' ? (1.4 * (now - position.since)) / 1000 : 0
  const { lat, lng, angle } = placeOn((lineById(station.lineId) as Line).path[station.direction], station.at + walked)
  return `${lat.toFixed(6)},${lng.toFixed(6)},${Math.round(angle)}`
}

/** Surveyors change stations at the service: the phone app asks for them anew before it tells of them. */
export async function renewStations(): Promise<void> {
  const reply = await fetch('/stand-ins/stations').catch(() => undefined)
  if (reply?.ok) stations.splice(0, stations.length, ...(await reply.json()))
}
