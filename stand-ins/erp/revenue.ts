/*
 * Works out fares and coin takings by formula instead of storing them. `daysBetween` turns the
 * asked range into days, `swipesOf` and `coinsOf` give a figure per vehicle and day, and `sum`
 * adds them up by vehicle, line or in total. Since the figures depend on vehicle and day alone,
 * the different summaries agree with one another.
 */
import { type Answers, page } from '../answers.ts'
import { lineById } from '../company/lines.ts'
import { staff } from '../company/people.ts'
import { dayStart, momentText, timeOf } from '../company/trips.ts'
import { type Vehicle, vehicles } from '../company/vehicles.ts'

const DAY = 86_400_000
/**
 * Shares in percent; they add up to 100.
 */
const KINDS = { 普通卡: 46, 老年卡: 21, 学生卡: 14, 手机支付: 19 }

/**
 * Both ends count, so one and the same day gives one entry. The end is cut off at today, a
 * reversed range gives no days, and there are never more than 400.
 */
function daysBetween(begin: unknown, end: unknown): number[] {
  const [from, to] = [dayStart(timeOf(begin)), Math.min(dayStart(timeOf(end)), Date.now())]
  // Aims half a day into each day and goes back to its start, so that a day of 23 or 25 hours is
  // neither skipped nor repeated.
  return Array.from({ length: Math.max(0, Math.min(400, Math.round((to - from) / DAY) + 1)) }, (_, i) => dayStart(from + (i + 0.5) * DAY))
}
/** A vehicle's takings of a day: swipes, and the coins in its box in cents. They stay when asked again. */
const swipesOf = ({ id }: Vehicle, day: number) => 240 + Math.round(160 * Math.abs(Math.sin(day / DAY / 3.1 + id)))
/**
 * Between 4000 and 8500 cents in steps of 50, that is 40.00 to 85.00.
 */
const coinsOf = ({ id }: Vehicle, day: number) => 4000 + 50 * Math.round(90 * Math.abs(Math.sin(day / DAY / 1.7 + id)))
const yuan = (cents: number) => (cents / 100).toFixed(2)
const sum = <T>(all: readonly T[], value: (one: T) => number) => all.reduce((total, one) => total + value(one), 0)

/**
 * One group for each line that has vehicles, in the order in which the lines first appear.
 */
const byLine = () => [...new Set(vehicles.map(({ lineId }) => lineId))].map((id) => vehicles.filter(({ lineId }) => lineId === id))
const lineName = ([vehicle]: readonly Vehicle[]) => lineById(vehicle?.lineId)?.name ?? ''

/**
 * One record per vehicle and day, latest day first. `ago` counts back from the last day of the
 * range: of three days, the later two await their check with state 1 and name no checker, the
 * earliest has state 2. The offsets of 1.4 and 1.7 days fall at about 9:36 and 16:48 on the
 * following day.
 */
function coinRecords(lineId: unknown, from: unknown, to: unknown) {
  const clerk = staff.find(({ position }) => position === '会计')?.name ?? ''
  return daysBetween(from, to)
    .reverse()
    .flatMap((day, ago) =>
      vehicles
        .filter((vehicle) => String(vehicle.lineId) === String(lineId))
        .map((vehicle) => ({
          lp_num: vehicle.plate,
          line_name: lineName([vehicle]),
          date: momentText(day).slice(0, 10),
          total_fee: yuan(coinsOf(vehicle, day)),
          state: ago < 2 ? 1 : 2,
          state_name: ago < 2 ? '待审核' : '已审核',
          created_name: clerk,
          created_date: momentText(day + 1.4 * DAY),
          check_name: ago < 2 ? '' : '陈静',
          check_time: ago < 2 ? '' : momentText(day + 1.7 * DAY),
        })),
    )
}

/** Fares by card and in coins, by line, vehicle and day. */
export const revenue: Answers = {
  'RevenueSummary/GetTitle': () =>
    Object.entries({
      line_name: '线路',
      palte_number: '车牌号',
      total_count: '合计人次',
      total_fee: '合计金额',
      card_fee: '刷卡金额',
      free_count: '免费人次',
    }).map(([prop, label], id) => ({ id, prop, label })),
  'RevenueSummary/GetRevenueList'({ data }) {
    const wanted = new Set((data.vehicle_ids as unknown[]).map(String))
    const chosen = vehicles.filter(({ id }) => !wanted.size || wanted.has(String(id)))
    const days = daysBetween(data.begin, data.end)
    // Table type 2 has a row per vehicle, others a row per line with just the chosen vehicles.
    // Lines left without any are dropped below.
    const groups =
      Number(data.table_type) === 2 ? chosen.map((vehicle) => [vehicle]) : byLine().map((all) => all.filter((one) => chosen.includes(one)))
    // A fifth of the swipes is free and the rest cost 150 cents: 300 swipes make 60 free ones and
    // 240 × 150 = 36000 cents, shown as 360.00.
    const rowOf = (group: readonly Vehicle[], name: object) => {
      const total_count = sum(group, (vehicle) => sum(days, (day) => swipesOf(vehicle, day)))
      const free_count = Math.round(total_count * 0.2)
      const total_fee = yuan((total_count - free_count) * 150)
      return { ...name, total_count, total_fee, card_fee: total_fee, free_count }
    }
    const list = groups
      .filter(({ length }) => length)
      .map((group) => rowOf(group, { line_name: lineName(group), palte_number: group[0]?.plate }))
    // Counted afresh from the chosen vehicles, because the rows hold fees as text and free counts
    // already rounded.
    const total = rowOf(chosen, { line_name: '合计' })
    // Without rows the list is null, not empty, while the total fee is still given.
    return { list: list.length ? [...list, total] : null, total_fee: total.total_fee }
  },
  'RevenueSummary/GetTotalByType'({ data }) {
    const totalCount = sum(vehicles, (vehicle) => sum(daysBetween(data.begin, data.end), (day) => swipesOf(vehicle, day)))
    // Each share is rounded by itself: 1000 swipes give 460, 210, 140 and 190.
    const list = Object.fromEntries(Object.entries(KINDS).map(([name, percent]) => [name, Math.round((totalCount * percent) / 100)]))
    return { list, summary: { totalCount } }
  },
  'RevenueSummary/GetTotalByLine': ({ data }) => ({
    list: Object.fromEntries(
      byLine().map((group) => [
        lineName(group),
        sum(group, (vehicle) => sum(daysBetween(data.begin, data.end), (day) => swipesOf(vehicle, day))),
      ]),
    ),
  }),
  'DayPurse/GetLineData'({ data }) {
    const cents = (group: readonly Vehicle[]) =>
      sum(group, (vehicle) => sum(daysBetween(data.start, data.end), (day) => coinsOf(vehicle, day)))
    const list = byLine().map((group) => ({ line_id: group[0]?.lineId, line_name: lineName(group), total_fee: yuan(cents(group)) }))
    // Adds up cents first and formats last, since `yuan` returns text.
    return { list, total_total_fee: yuan(cents(vehicles)) }
  },
  'DayPurse/GetByPage': ({ data }) => page(coinRecords(data.line_id, data.date_start, data.date_end), data),
}
