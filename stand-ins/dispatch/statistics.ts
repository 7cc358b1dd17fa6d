/*
 * Gives a driver's attendance, distance, hours and speed, partly as fixed figures and partly as
 * series by day. eachDay walks the days asked for and calls a figure function with the time of
 * each, and the averages are taken over the items it returns. No state is kept, as the changing
 * figures follow from the time alone.
 */
import type { Answers } from '../answers.ts'

const DAY = 86_400_000
/** A driver's figures of one day: they change from day to day and stay when asked again. */
const wave = (time: number, least: number, most: number) =>
  Math.round((least + (most - least) * Math.abs(Math.sin(time / DAY / 2.7))) * 10) / 10

/**
 * The end day is left out: 2024-3-1 to 2024-3-4 gives 03-01, 03-02 and 03-03. A reversed span or
 * an unreadable date gives no items, and 400 days are the most.
 */
function eachDay<T>(data: { begin_time: string; end_time: string }, figure: (time: number) => T): (T & { date: string })[] {
  // A padded date without a time is parsed as UTC and toISOString writes UTC, so the days don't
  // shift with the local time zone.
  const [first, end] = [Date.parse(padded(data.begin_time)), Date.parse(padded(data.end_time))]
  const days = Math.min(400, Math.max(0, Math.round((end - first) / DAY)))
  return Array.from({ length: days }, (_, day) => {
    const time = first + day * DAY
    return { date: new Date(time).toISOString().slice(5, 10), ...figure(time) }
  })
}
const padded = (date: string) => date.split(' ')[0]?.replace(/-(\d)(?!\d)/g, '-0$1') ?? ''
/**
 * Dividing by 1 when there are no values gives '0.0' instead of 'NaN'.
 */
const average = (values: number[]) => (values.reduce((sum, value) => sum + value, 0) / (values.length || 1)).toFixed(1)

const kilometres = (time: number) => wave(time, 120, 210)
const hours = (time: number) => wave(time, 6, 9)

/** What drivers see of their own work. */
export const statistics: Answers = {
  get_driver_kq_info: () => ({
    index_data: 26,
    items: [
      { name: '正常', value: 23 },
      { name: '迟到', value: '2' },
      { name: '未打卡', value: 1 },
      { name: '早退', value: 0 },
    ],
  }),
  get_driver_odomete_chart: ({ data }) => {
    const items = eachDay(data, (time) => ({ odometer: kilometres(time) }))
    return { items, avg_odometer: average(items.map(({ odometer }) => odometer)) }
  },
  get_driver_time_chart: ({ data }) => {
    const items = eachDay(data, (time) => ({ time: hours(time) }))
    return { items, avg_time: average(items.map(({ time }) => time)) }
  },
  get_driver_speed_chart: ({ data }) => {
    // Both figures follow the same sine, so the speed stays between 20 (120 / 6) and 23.3 (210 /
    // 9).
    const items = eachDay(data, (time) => ({ speed: Math.round((kilometres(time) / hours(time)) * 10) / 10 }))
    return { items, avg_speed: average(items.map(({ speed }) => speed)), all_odometer: '4980.5', all_time: '228.0' }
  },
  get_driver_today_info: () => ({
    items: [
      { name: '今日考情情况', value: '正常' },
      { name: '今日完成班次', value: 6 },
      { name: '今日累计里程(KM)', value: kilometres(Date.now()) },
      { name: '今日累计时长', value: hours(Date.now()) },
    ],
  }),
}
