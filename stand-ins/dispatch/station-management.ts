/*
 * Lists, measures, corrects, adds, reorders and deletes the stations along one direction of a
 * line. Ids are first resolved to station objects or refused, form values become numbers, and the
 * survey functions then make the change. Reordering and deleting both end in arrange, which is
 * handed the whole list that is to stand afterwards.
 */
import { type Answers, type Ask, Refusal } from '../answers.ts'
import { type Direction, lineById, type Point, type Station, stationsOf } from '../company/lines.ts'
import { addStation, arrange, correct, type Entered, measure, stationById, stationRecord } from '../company/surveys.ts'

type Data = Ask['data']

const idsIn = (text: unknown) => String(text).split(',')

function station(id: unknown): Station {
  const found = stationById(id)
  if (!found) throw new Refusal('站点不存在')
  return found
}

/**
 * The pair is spread as the leading arguments of stationsOf, addStation and arrange. Any direction
 * other than 2, even a missing one, counts as 1.
 */
function way({ line_id, up_down_type }: Data): [lineId: number, direction: Direction] {
  const line = lineById(line_id)
  if (!line) throw new Refusal('线路不存在')
  return [line.id, String(up_down_type) === '2' ? 2 : 1]
}

/**
 * A missing value or text that is no number becomes 0, which update_station_lat_lng takes as
 * having no position.
 */
const point = (lat: unknown, lng: unknown): Point => ({ lat: Number(lat) || 0, lng: Number(lng) || 0 })

const entered = (data: Data): Entered => ({
  name: data.station_simple_name,
  fullName: data.station_name,
  enter: point(data.lat_in, data.lng_in),
  middle: point(data.lat, data.lng),
  out: point(data.lat_out, data.lng_out),
  azimuth: Number(data.direction) || 0,
  radius: Number(data.radius) || 0,
  remark: data.remark,
})

/** Stations, collected and corrected on the spot. */
export const stationManagement: Answers = {
  get_station_info_for_app: ({ data }) => ({ items: stationsOf(data.line_id, data.up_down_type).map(stationRecord) }),

  update_station_lat_lng({ data }) {
    const place = point(data.lat, data.lng)
    if (!place.lat || !place.lng) throw new Refusal('经纬度有误')
    measure(station(data.station_id), data.i_type, place, Number(data.angle))
    return {}
  },
  update_station_for_app({ data }) {
    correct(station(data.station_id), entered(data))
    return { describle: '修改成功' }
  },
  add_line_station_for_app({ data }) {
    addStation(...way(data), Number(data.line_stat_seq), entered(data))
    return { describle: '添加成功' }
  },
  add_batch_line_station_for_app({ data }) {
    // The line is the same for each item, so an unknown one is refused before the first station is
    // added.
    for (const item of data.items) {
      const { station_simple_name: name, station_name: fullName, stat_radius, line_stat_seq } = item
      addStation(...way(data), Number(line_stat_seq), { name, fullName, radius: Number(stat_radius), remark: data.stat_remark })
    }
    return { describle: `已添加${data.items.length}个站点` }
  },
  reorder_line_stations_for_app({ data }) {
    const order = idsIn(data.station_ids).map(station)
    // An order written before a station was added or removed has the wrong length and is refused.
    if (order.length !== stationsOf(...way(data)).length) throw new Refusal('站点已有变化,请刷新后重试')
    arrange(...way(data), order)
    return { describle: '站点排序成功' }
  },
  delete_line_station_for_app({ data }) {
    // Stations are matched as objects, so stationById and stationsOf have to hand out the same
    // ones. An id named twice counts once.
    const gone = new Set(idsIn(data.station_id).map(station))
    const left = stationsOf(...way(data)).filter((one) => !gone.has(one))
    arrange(...way(data), left)
    return { describle: `已删除${gone.size}个站点` }
  },
}
