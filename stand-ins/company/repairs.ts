/*
 * Keeps repair reports and work orders in memory, and fills both on loading. A stored report holds
 * mainly ids; `namedReport` and `namedOrder` look up names, hours and fees at each reading, so a
 * changed id shows at once. `inspect` leads from a report to an order, which refers to the report
 * itself and not to a copy. The loop at the end sends its examples through `inspect` too, so they
 * share their numbering with later orders.
 */
import { dictionary } from './dictionary.ts'
import { issuesFor } from './materials.ts'
import { staff } from './people.ts'
import { vehicleRecords } from './records.ts'
import { momentText } from './trips.ts'

/** What screens send is kept as sent. */
type Fields = Record<string, unknown>

/**
 * Ids come as numbers or text, so 16 matches '16'. A missing left value matches nothing, not even
 * another missing one.
 */
const same = (a: unknown, b: unknown) => a != null && String(a) === String(b)
export const byId = <T extends object>(rows: readonly T[], id: unknown, key = 'id') => rows.find((row) => same((row as Fields)[key], id))
const entryName = (code: string, entry: unknown) => byId(dictionary([code])[0]?.dic_detls ?? [], entry, 'c_code')?.c_name ?? ''
const personName = (id: unknown) => byId(staff, id)?.name ?? ''

export const workshops = [
  { id: 16, name: '中心维修车间' },
  { id: 17, name: '城东维修车间' },
]
export const teams = [
  { id: 1, name: '机修一班', dept: 16, persons: ['何军', '马超'] },
  { id: 2, name: '电工班', dept: 16, persons: ['马超'] },
  { id: 3, name: '城东综合班', dept: 17, persons: ['何军'] },
]
/**
 * Members are found by name, so the names in `teams` must be spelt as in `staff`. Team 1 gives
 * 1107 and 1108, in the order of `staff`; an unknown team gives an empty list.
 */
export const teamPersons = (teamId: unknown) =>
  staff.filter(({ name }) => byId(teams, teamId)?.persons.includes(name)).map(({ id, name }) => ({ id, name }))

const project = (i_id: number, i_group_id: number, group_name: string, c_name: string, i_hours: number, n_price: number) => ({
  ...{ i_id, i_group_id, group_name, c_name, i_hours, n_price },
  c_code: `XM${i_id}`,
})
export const projects = [
  project(11, 1, '发动机', '更换机油机滤', 0.7, 80),
  project(12, 1, '发动机', '更换皮带', 1.5, 120.1),
  project(21, 2, '底盘', '更换刹车片', 2, 160),
  project(22, 2, '底盘', '四轮定位', 1, 100),
  project(31, 3, '电气', '更换蓄电池', 0.5, 40),
  project(32, 3, '电气', '检修车门电路', 1.2, 90),
  project(41, 4, '车身', '更换后视镜', 0.3, 30),
]

const vehicleInfo = (id: unknown) => {
  const vehicle = byId(vehicleRecords(), id)
  if (!vehicle) return null
  const { v_num, lp_num, group_info, vehicle_kind_info } = vehicle
  return {
    ...{ vehicle_number: v_num, vehicle_name: lp_num },
    ...{ department_name: group_info.c_name, vehicle_kind_name: vehicle_kind_info.c_name },
  }
}

/**
 * The position is the `check_state`: 0 before the inspection, 1 passed, 2 failed.
 */
const CHECK_STATES = ['未检验', '已检验', '检验未通过']
export interface Report extends Fields {
  id: number
  check_state: number
  repair_check: Fields | null
}
export const reports: Report[] = []

/** A report with all names that follow from its ids. */
export const namedReport = (report: Report): Report => ({
  ...report,
  vehicle_info: vehicleInfo(report.vehicle_id),
  type_child_name: entryName('repair-management', report.type_child),
  repair_user_name: personName(report.repair_user_id),
  driver_name: personName(report.driver_id),
  check_state_name: CHECK_STATES[report.check_state],
})

const ORDER_STATES: Record<number, string> = { 1: '待派工', 2: '维修中', 3: '维修完成', 4: '待出厂', 5: '已出厂' }
interface Order {
  id: number
  work_code: string
  report: Report
  state: number
  state_child: string
  began: number
  items: (Fields & { id: number })[]
}
export const orders: Order[] = []

/**
 * Rounds to two decimals, and counts whatever isn't a number as 0: '80', undefined and 120.1 make
 * 200.1.
 */
const total = (amounts: readonly unknown[]) => Math.round(amounts.reduce<number>((sum, one) => sum + (Number(one) || 0), 0) * 100) / 100

/**
 * `hours` and `price` are the project's list values; `actual_hours` and `actual_fee` stay as
 * stored in the item, and only these enter the order's totals.
 */
const namedItem = (item: Fields & { id: number }) => {
  const found = byId(projects, item.item_id, 'i_id')
  return {
    ...item,
    ...{ item_name: found?.c_name, group_name: found?.group_name, hours: found?.i_hours, price: found?.n_price },
    ...{ shop_name: byId(teams, item.shop_id)?.name, person_name: personName(item.person_id) },
  }
}

/** An order as the service words it: hours and fees follow from its pieces of work. */
export function namedOrder({ id, work_code, report, state, state_child, began, items }: Order) {
  const { vehicle_id, vehicle_info, type_child, type_child_name, repair_time, repair_check } = namedReport(report)
  const repair_items = items.map(namedItem)
  // Each name once, joined by commas; pieces whose project or person is unknown add nothing.
  const names = (key: 'item_name' | 'person_name') => [...new Set(repair_items.map((item) => item[key]))].filter(Boolean).join(',')
  const total_hours_fees = total(items.map(({ actual_fee }) => actual_fee))
  const total_materials = total(issuesFor({ id, work_code, began }).map(({ total_price }) => total_price))
  // Finish and departure times aren't stored. They are set 9 and 10 hours after `began`, and stay
  // empty until state 3 and state 5.
  const isDone = state > 2
  return {
    ...{
      id,
      work_code,
      state,
      state_child,
      repair_items,
      vehicle_id,
      vehicle_info,
      type_child,
      type_child_name,
      repair_time,
      repair_check,
    },
    state_detail_name: (state === 2 && entryName('repairing', state_child)) || ORDER_STATES[state],
    finish_time: isDone ? momentText(began + 9 * 3_600_000) : '',
    out_time: state === 5 ? momentText(began + 10 * 3_600_000) : '',
    repair_item_names: names('item_name'),
    repair_person_names: names('person_name'),
    total_hours: total(items.map(({ actual_hours }) => actual_hours)),
    ...{ total_hours_fees, total_materials, total_fees: total([total_hours_fees, total_materials]) },
    remark: isDone ? '已试车，运行正常' : '',
    repair_id: report.id,
    maint_dept: repair_check?.maint_dept,
    maint_dept_name: repair_check?.maint_dept_name,
  }
}

/** The inspection of a report. Whoever passes gets a work order. */
export function inspect(report: Report, check: Fields, now = Date.now()): Order | undefined {
  const passed = same(check.state, 1)
  report.check_state = passed ? 1 : 2
  // `check` is spread first so that the fields worked out here win over any sent under the same
  // names. A repeated inspection keeps the id of the first.
  report.repair_check = {
    ...check,
    id: report.repair_check?.id ?? 5000 + report.id,
    check_name: personName(check.check_id),
    state_name: passed ? '检验通过' : '检验不通过',
    maint_dept_name: byId(workshops, check.maint_dept)?.name ?? '',
  }
  if (!passed) return undefined
  // Both numbers come from the length of `orders`, so they stay unique only as long as no order is
  // taken out. The first order on 6 May 2024 would be WX20240506001; the count runs on from day to
  // day.
  const id = 8000 + orders.length
  const work_code = `WX${momentText(now).slice(0, 10).replaceAll('-', '')}${String(orders.length + 1).padStart(3, '0')}`
  const order: Order = { id, work_code, report, state: 1, state_child: '', began: now, items: [] }
  orders.push(order)
  return order
}

const HOUR = 3_600_000
const FAULTS = ['刹车时有异响，制动距离变长', '空调不制冷', '后门关闭不严，行驶中有报警声', '右侧后视镜破损', '仪表显示电池电压低']
const drivers = staff.filter(({ driverId }) => driverId)
// Counts down so that the oldest comes first: report 900 began about 180 hours ago, report 943
// about 4.
for (let at = 44; at >= 1; at--) {
  const began = Date.now() - at * 4.1 * HOUR
  const driver = drivers[at % drivers.length]
  const workshop = workshops[at % 5 ? 0 : 1]
  const report: Report = {
    id: 900 + 44 - at,
    vehicle_id: vehicleRecords()[at % 20]?.id,
    type_child: String((Math.floor(at / 3) % 4) + 1),
    repair_time: momentText(began),
    ...{ repair_user_id: driver?.id, driver_id: driver?.id, is_trailer: at % 7 ? 1 : 2 },
    ...{ repair_address_id: workshop?.id, repair_address: workshop?.name, repair_describe: FAULTS[at % FAULTS.length] },
    ...{ check_state: 0, repair_check: null },
  }
  reports.push(report)
  // Every fourth report stays uninspected, so that some are left waiting.
  if (at % 4 === 1) continue
  // Fails where `at` % 8 is 2, which is six reports; the other inspected ones pass and get 27
  // orders.
  const check = {
    state: at % 4 === 2 && at % 8 === 2 ? 2 : 1,
    check_id: 1001,
    maint_dept: workshop?.id,
    check_time: momentText(began + HOUR),
  }
  const order = inspect(report, { ...check, check_describe: check.state === 2 ? '未发现所述故障' : null }, began + HOUR)
  if (!order) continue
  // Spreads the orders over all five states. With `at` 44 the state is 5 and the work is project
  // 21, as 44 % 7 is 2.
  order.state = (at % 5) + 1
  order.state_child = order.state === 2 && at % 2 ? String((at % 3) + 1) : ''
  const work = projects[at % projects.length]
  // An order in state 1 has nobody assigned yet, so it has no pieces of work.
  if (order.state > 1 && work)
    order.items.push({
      ...{ id: 100 + at, order_id: order.id, item_id: work.i_id, shop_id: 1, person_id: teamPersons(1)[0]?.id },
      ...{ count: 1, actual_hours: work.i_hours, actual_fee: work.n_price },
    })
}
