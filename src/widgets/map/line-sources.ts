import type { Id } from '@/clients/dispatch/records'
import { StationCommandClient } from '@/clients/dispatch/station'
import { StationEditCommandClient } from '@/clients/dispatch/station-edit'
import { readHost } from '@/clients/host'
import { type LngLat, toMapPoint } from '@/clients/map'
import { isOk } from '@/clients/reply'
import { listOf } from '@/utils/list-of'
import { isPlace, stopInfo } from './line-looks'

/** "1" is up, "2" down. */
export type Direction = '1' | '2'

export interface MapStation {
  at: LngLat
  name: string
  /** What a tap on it tells. */
  info: string[]
}

/** Where the way and the stations of a line come from. A refused one has none; the phone app may keep silent. */
export interface LineSource {
  path(line: Id, direction?: Direction): Promise<LngLat[]>
  stations(line: Id, direction?: Direction, i_type?: string): Promise<MapStation[]>
}

/** What to send for a line's way: there "0" is up and "1" down. */
export const way = (line_id: Id, direction: Direction = '1') => ({ line_id, up_down_type: direction === '1' ? '0' : '1' }) as const
const stops = (line_id: Id, up_down_type: Direction = '1', i_type = '0') => ({ line_id, up_down_type, i_type, collect_type: '1' })

/** The way in an answer of `get_line_anchor_info`. */
export const wayOf = (items: readonly { Lat: Id; Lon: Id }[] | undefined): LngLat[] =>
  listOf(items)
    .map(({ Lat, Lon }) => toMapPoint(Lat, Lon))
    .filter(isPlace)

export const fromCommands: LineSource = {
  async path(...asked) {
    const reply = await StationEditCommandClient.get_line_anchor_info(way(...asked))
    return isOk(reply) ? wayOf(reply.content.items) : []
  },
  async stations(...asked) {
    const reply = await StationCommandClient.get_station_info_for_app(stops(...asked))
    if (!isOk(reply)) return []
    return listOf(reply.content.items).map(({ lat, lng, simple_name, station_name, azimuth }) => ({
      at: toMapPoint(lat, lng),
      name: simple_name,
      info: stopInfo(station_name, lng, lat, azimuth),
    }))
  },
}

export const fromHost: LineSource = {
  async path(...asked) {
    const { coords } = await readHost('native_getLineAnchor', { coords: [] }, way(...asked))
    return listOf(coords)
      .map(([latitude, longitude]) => toMapPoint(latitude, longitude))
      .filter(isPlace)
  },
  async stations(...asked) {
    const { stationList } = await readHost('native_getLineStation', { stationList: [] }, stops(...asked))
    return listOf(stationList).map(({ Latitude, Longitude, Name }) => {
      const at = toMapPoint(Latitude, Longitude)
      return { at, name: Name, info: [Name, `经纬度：${at.join()}`] }
    })
  },
}
