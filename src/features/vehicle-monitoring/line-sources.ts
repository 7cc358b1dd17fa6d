import type { Id } from '@/clients/dispatch/records'
import { StationCommandClient } from '@/clients/dispatch/station'
import { StationEditCommandClient } from '@/clients/dispatch/station-edit'
import { readHost } from '@/clients/host'
import { type LngLat, toMapCoordinates } from '@/clients/map'
import { isOk } from '@/clients/reply'
import { listOf } from '@/utils/list-of'

export interface MapStation {
  at: LngLat
  name: string
  /** What a tap on it tells. */
  info: string[]
}

/** Where the ways and the stations of a line come from. Only the way up is shown. A line without an answer has none. */
export interface LineSource {
  path(line: Id): Promise<LngLat[]>
  stations(line: Id): Promise<MapStation[]>
}

function toMap(latitude: Id, longitude: Id): LngLat {
  const { lat, lon } = toMapCoordinates(latitude, longitude)
  return [lon, lat]
}

const way = (line_id: Id) => ({ line_id, up_down_type: '0' }) as const
const stops = (line_id: Id) => ({ line_id, up_down_type: '1', i_type: '0', collect_type: '1' })

export const fromCommands: LineSource = {
  async path(line) {
    const reply = await StationEditCommandClient.get_line_anchor_info(way(line))
    return isOk(reply) ? listOf(reply.content.items).map(({ Lat, Lon }) => toMap(Lat, Lon)) : []
  },
  async stations(line) {
    const reply = await StationCommandClient.get_station_info_for_app(stops(line))
    if (!isOk(reply)) return []
    return listOf(reply.content.items).map(({ lat, lng, simple_name, station_name, azimuth }) => ({
      at: toMap(lat, lng),
      name: simple_name,
      // Surveyors compare these with what they measured, so they are the stored ones.
      info: [station_name, `经纬度：${Number(lng).toFixed(6)}, ${Number(lat).toFixed(6)}`, `方位角：${azimuth}`],
    }))
  },
}

export const fromHost: LineSource = {
  async path(line) {
    const { coords } = await readHost('native_getLineAnchor', { coords: [] }, way(line))
    return listOf(coords).map(([latitude, longitude]) => toMap(latitude, longitude))
  },
  async stations(line) {
    const { stationList } = await readHost('native_getLineStation', { stationList: [] }, stops(line))
    return listOf(stationList).map(({ Latitude, Longitude, Name }) => {
      const at = toMap(Latitude, Longitude)
      return { at, name: Name, info: [Name, `经纬度：${at.join()}`] }
    })
  },
}

/** Asks for one line after the other, never for all at once; nothing when `isCurrent` turns false on the way. */
export async function inTurn<T>(lines: readonly Id[], ask: (line: Id) => Promise<T>, isCurrent: () => boolean): Promise<T[] | undefined> {
  const answers: T[] = []
  for (const line of lines) {
    if (!isCurrent()) return undefined
    answers.push(await ask(line))
  }
  return isCurrent() ? answers : undefined
}
