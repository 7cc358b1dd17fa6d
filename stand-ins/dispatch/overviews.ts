import type { Answers } from '../answers.ts'
import { lines, stationsOf } from '../company/lines.ts'
import { staff } from '../company/people.ts'

interface Figure {
  name: string
  value: string | number
}

const DAY = 86_400_000
const figures = (values: Record<string, string | number>): Figure[] => Object.entries(values).map(([name, value]) => ({ name, value }))

/** The whole fleet: the vehicles that can be watched are a part of it. */
const fleet = {
  kinds: { 纯电动: 96, 插电混动: 48, 天然气: 30, 柴油: 12 },
  ages: { '1年以内': 22, '1-3年': 58, '3-5年': 61, '5-8年': 34, '8年以上': 11 },
  lengths: { '10.5米': 82, '12米': 58, '8.5米': 34, '18米': 12 },
}

const lengthOf = (lineId: number) => (stationsOf(lineId, 1).at(-1)?.at ?? 0) / 1000
const between = (lineId: number) => Math.round((lengthOf(lineId) * 1000) / (stationsOf(lineId, 1).length - 1))

/** Some figure between `least` and `most` for a driver or line on a day: it changes from day to day, and stays when asked again. */
function vary(day: string, n: number, least: number, most: number): number {
  const number = new Date(`${day.slice(0, 10)}T00:00:00`).getTime() / DAY
  return Math.round((least + (most - least) * Math.abs(Math.sin(number * 3.7 + n * 1.9))) * 10) / 10
}

const drivers = staff.filter(({ driverId }) => driverId)

/** The figures of the vehicle, line and driver overviews. Some come as text, as from the real service. */
export const overviews: Answers = {
  get_vehicle_top_data: () => ({ items: figures({ 车辆总数: 186, 在线车辆: '163', 运营车辆: 148, 维修车辆: 9, 停驶车辆: '' }) }),
  get_vehicle_kind_info: () => ({ all_count: '186', items: figures(fleet.kinds) }),
  get_vehicle_age_info: () => ({ avg_age: 3.8, items: figures(fleet.ages) }),
  get_vehicle_long_info: () => ({ items: figures(fleet.lengths) }),
  /** A vehicle's day on average, in kilometres and minutes. */
  get_mileage_duration_analysis: () => ({
    items: [7, 6, 5, 4, 3, 2, 1].map((ago) => {
      const date = new Date(Date.now() - ago * DAY).toISOString().slice(0, 10)
      return { date: date.slice(5), mileage: String(vary(date, 1, 160, 215)), duration: vary(date, 2, 480, 610) }
    }),
  }),

  get_line_top_data: () => {
    const length = lines.reduce((sum, { id }) => sum + lengthOf(id), 0)
    return {
      items: figures({ 线路总数: lines.length, '线路总长(km)': length.toFixed(1), 运营线路: lines.length, 停运线路: 0, 夜班线路: '' }),
    }
  },
  get_line_kind_info: () => ({ all_count: lines.length, items: figures({ 城市干线: 2, 城乡线路: 1, 旅游专线: 1 }) }),
  get_line_long_info: () => ({ items: figures({ '8km以下': 0, '8-10km': '3.0', '10km以上': '1' }) }),
  get_line_station_info: () => ({
    all_count: lines.reduce((sum, { id }) => sum + stationsOf(id, 1).length, 0),
    items: lines.map(({ id, name }) => ({ name, value: stationsOf(id, 1).length })),
  }),
  get_average_station_distance: ({ data }) => {
    const sign = String(data.type) === '1' ? -1 : 1
    return { items: lines.map(({ id, name }) => ({ name, value: between(id) })).sort((a, b) => sign * (a.value - b.value)) }
  },

  get_driver_top_data: () => ({
    items: figures({ 驾驶员总数: drivers.length, 今日出勤: drivers.length - 3, 今日休息: 2, 今日请假: 1, 迟到: '' }),
  }),
  get_driver_sex_info: () => {
    const women = Math.round(drivers.length / 4)
    return { items: figures({ 男: String(drivers.length - women), 女: String(women) }) }
  },
  get_driver_odometer_info: ({ data }) => ({
    items: lines.map(({ name }, i) => ({ name, value: String(vary(data.begin_time, i, 700, 1300)) })),
  }),
  get_driver_hours_info: ({ data }) => ({ items: lines.map(({ name }, i) => ({ name, value: vary(data.begin_time, i, 38, 56) })) }),
  get_driver_ontime_rate: ({ data }) => {
    const sign = String(data.type) === '2' ? 1 : -1
    const rates = drivers.map(({ name }, i) => ({ name, value: String(vary(data.begin_time, i, 62, 100)) }))
    // The one to be named first comes last: it is drawn at the top.
    return { items: rates.sort((a, b) => sign * (Number(a.value) - Number(b.value))).slice(-10) }
  },
}
