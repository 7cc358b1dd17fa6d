import type { Answers } from '../answers.ts'
import { lines, stationsOf } from '../company/lines.ts'
import { staff } from '../company/people.ts'
import { type Vehicle, vehicleAt, vehicles } from '../company/vehicles.ts'

interface Figure {
  name: string
  value: string | number
}

const DAY = 86_400_000
const figures = (values: Record<string, string | number>): Figure[] => Object.entries(values).map(([name, value]) => ({ name, value }))

/** How many of a list belong to each name. */
function counts<T>(all: readonly T[], nameOf: (one: T, i: number) => string): Figure[] {
  const found: Record<string, number> = {}
  all.forEach((one, i) => {
    const name = nameOf(one, i)
    found[name] = (found[name] ?? 0) + 1
  })
  return figures(found)
}

/** Years in service, the same on each start. */
const ageOf = (_: Vehicle, i: number) => (i * 5) % 11
const AGES = ['1年以内', '1-3年', '3-5年', '5-8年', '8年以上']
const ageClass = (age: number) => AGES[[1, 3, 5, 8].filter((limit) => age >= limit).length] ?? ''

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
  get_vehicle_top_data: () => {
    const now = Date.now()
    const online = vehicles.filter((vehicle) => vehicleAt(vehicle, now).online).length
    const moving = vehicles.filter((vehicle) => vehicleAt(vehicle, now).speed).length
    return {
      items: figures({ 车辆总数: vehicles.length, 在线车辆: online, 运营车辆: moving, 维修车辆: '', 离线车辆: vehicles.length - online }),
    }
  },
  get_vehicle_kind_info: () => ({ all_count: String(vehicles.length), items: counts(vehicles, ({ model }) => model.split(' ')[0] ?? '') }),
  get_vehicle_age_info: () => {
    const ages = vehicles.map(ageOf)
    const average = ages.reduce((sum, age) => sum + age, 0) / ages.length
    return { avg_age: average.toFixed(1), items: counts(ages, ageClass).sort((a, b) => AGES.indexOf(a.name) - AGES.indexOf(b.name)) }
  },
  get_vehicle_long_info: () => ({ items: counts(vehicles, ({ model }) => `${model.split(' ')[1]}米`) }),
  get_mileage_duration_analysis: () => ({
    items: [7, 6, 5, 4, 3, 2, 1].map((ago) => {
      const date = new Date(Date.now() - ago * DAY).toISOString().slice(0, 10)
      return { date: date.slice(5), mileage: String(vary(date, 1, 3600, 4400)), duration: vary(date, 2, 190, 240) }
    }),
  }),

  get_line_top_data: () => {
    const length = lines.reduce((sum, { id }) => sum + lengthOf(id), 0)
    return {
      items: figures({ 线路总数: lines.length, '线路总长(km)': length.toFixed(1), 运营线路: lines.length, 停运线路: 0, 夜班线路: '' }),
    }
  },
  get_line_kind_info: () => ({ all_count: lines.length, items: figures({ 城市干线: 2, 城乡线路: 1, 旅游专线: 1 }) }),
  get_line_long_info: () => ({
    items: counts(lines, ({ id }) => (lengthOf(id) < 8 ? '8km以下' : lengthOf(id) < 10 ? '8-10km' : '10km以上')).map(({ name, value }) => ({
      name,
      value: `${value}.0`,
    })),
  }),
  get_line_station_info: () => ({
    all_count: lines.reduce((sum, { id }) => sum + stationsOf(id, 1).length, 0),
    items: lines.map(({ id, name }) => ({ name, value: stationsOf(id, 1).length })),
  }),
  get_average_station_distance: ({ data }) => {
    const sign = String(data.type) === '1' ? -1 : 1
    return { items: lines.map(({ id, name }) => ({ name, value: between(id) })).sort((a, b) => sign * (a.value - b.value)) }
  },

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
