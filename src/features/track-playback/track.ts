import type { Id } from '@/clients/dispatch/records'
import type { TrackPoint, TrackReply } from '@/clients/dispatch/track'
import { type LngLat, toMapPoint } from '@/clients/map'
import { listOf } from '@/utils/list-of'

/** Whose track of which period is wanted. It stays with the track, whatever is picked afterwards. */
export interface TrackQuery {
  id: Id
  name: string
  beginTime: string
  endTime: string
}

export interface Track {
  query: TrackQuery
  reply: TrackReply
  /** On the map, with the row that each was made from. */
  points: LngLat[]
  rows: TrackPoint[]
}

/** Points without a position, at 0, 0 or with something unreadable, are left out. */
export function prepareTrack(reply: TrackReply, query: TrackQuery): Track {
  const points: LngLat[] = []
  const rows: TrackPoint[] = []
  for (const row of listOf(reply.tricks_data)) {
    const [lat, lng] = [Number(row.Lat), Number(row.Lng)]
    if (Number.isNaN(lat + lng) || (lat === 0 && lng === 0)) continue
    points.push(toMapPoint(lat, lng))
    rows.push(row)
  }
  return { query, reply, points, rows }
}

export interface SummaryTile {
  title: string
  company: string
  data: Id
}

export const summaryOf = (reply?: TrackReply): SummaryTile[] => [
  { title: '总里程', company: '(KM)', data: reply?.all_odometer ?? '--' },
  { title: '平均速度', company: '(KM/H)', data: reply?.avg_speed ?? '--' },
  { title: '最大速度', company: '(KM/H)', data: reply?.max_speed ?? '--' },
  { title: '异常离线', company: '', data: reply?.abnormal_offline_time || '无' },
]

/** "04-22 09:40:55": the year goes without saying. */
export const withoutYear = (moment: string | undefined): string =>
  String(moment ?? '')
    .split('-')
    .slice(1, 3)
    .join('-')
