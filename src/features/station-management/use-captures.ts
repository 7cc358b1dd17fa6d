import type { Ref } from 'vue'
import type { Id } from '@/clients/dispatch/records'
import { StationEditCommandClient } from '@/clients/dispatch/station-edit'
import type { Position } from '@/clients/host/position'
import { isOk, sameId } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { answeredOrTold, tell } from '@/shell/tell'
import { withWait } from '@/widgets/wait'
import type { StationCaptureOptions } from './capture-options'
import { type StationPointKind, withPoint } from './stations'
import type { LineStations } from './use-line-stations'

/** What the surveyor does with a single stop of the list. */
export function useCaptures(
  { stations, up_down_type, keep, load }: LineStations,
  position: Readonly<Ref<Position | undefined>>,
  options: Readonly<Ref<StationCaptureOptions>>,
) {
  async function capture(station_id: Id, kind: StationPointKind, radius: Id) {
    const question = { title: '温馨提示', message: '确定采集该站点？' }
    if (options.value.showTips && !(await confirmed(question))) return
    const { lat, lng, azimuth = -1 } = position.value ?? { lat: 0, lng: 0 }
    if (!lat && !lng) return tell('GPS信号弱，请稍后再试')
    const place = { lng: lng.toFixed(6), lat: lat.toFixed(6) }
    const angle = azimuth > -1 ? azimuth.toFixed() : '获取失败'
    const captured = { station_id, i_type: kind, ...place, dist: radius, angle }
    // Covered: a form opened for the stop meanwhile would write its earlier position back.
    const reply = await withWait(answeredOrTold(StationEditCommandClient.update_station_lat_lng(captured)))
    if (!reply) return
    if (!isOk(reply)) return tell('采集失败')
    const rows = withPoint(stations.rows, station_id, kind, place)
    if (!rows) return
    stations.rows = rows
    tell('采集成功')
    void load()
  }

  async function deleteStation(line_id: Id, station_id: Id) {
    if (!(await confirmed({ title: '温馨提示', message: '确认删除该站点？' }))) return
    const gone = { line_id, up_down_type: up_down_type.value, station_id, delete_stat: '0' }
    const reply = await withWait(answeredOrTold(StationEditCommandClient.delete_line_station_for_app(gone)), undefined, '正在删除...')
    if (!reply) return
    if (!isOk(reply)) return tell('删除失败')
    keep(stations.rows.filter((station) => !sameId(station.station_id, station_id)))
    tell('删除成功')
  }
  return { capture, deleteStation }
}
