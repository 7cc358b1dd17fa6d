/*
 * Answers requests about repair reports, repair orders and parts from the shared arrays of the
 * company modules. Lists pass through one pattern: rows get their names added, are narrowed by
 * `fits` and `within`, sorted by `latestFirst` and cut by `page`. Changes are made to the shared
 * arrays and their records in place, so later requests see them. `reportById` and `openReport`
 * guard the writes to existing reports by throwing a `Refusal`. Two tables of answers are merged
 * with the parts' answers at the end.
 */
import { type Answers, page, Refusal } from '../answers.ts'
import { issuesFor, materialGroups, materials, stockPlaces } from '../company/materials.ts'
import { byId, inspect, namedOrder, namedReport, orders, projects, reports, teamPersons, teams, workshops } from '../company/repairs.ts'

/** Whether a record has what was asked for; an empty question takes all. */
const fits = (asked: unknown, value: unknown) => {
  // One value or an array both become a flat list of texts, so 3 matches '3'. Only null, undefined
  // or an empty array count as an empty question: 0 is a real filter, which `check_state` needs.
  const wanted = [asked ?? []].flat().map(String)
  return !wanted.length || wanted.includes(String(value))
}
/**
 * Compares as text, both bounds included. A missing end becomes '9', which sorts after times whose
 * year begins with 1 or 2.
 */
const within = (time: unknown, { start_date = '', end_date = '9' }) => String(time) >= start_date && String(time) <= end_date
/**
 * Sorts in place, so callers pass a fresh array, here one made by `map` and `filter`, to leave the
 * shared order alone.
 */
const latestFirst = <T extends object>(rows: T[]) => {
  const time = (row: object) => String((row as { repair_time?: unknown }).repair_time)
  return rows.sort((a, b) => time(b).localeCompare(time(a)))
}

/**
 * Throws for an unknown id, so callers use the result without a check.
 */
function reportById(id: unknown) {
  const report = byId(reports, id)
  if (!report) throw new Refusal('报修记录不存在')
  return report
}
/**
 * Gate for update, delete and check: a report with `check_state` 1 is refused before anything is
 * written.
 */
const openReport = (id: unknown) => {
  const report = reportById(id)
  if (report.check_state === 1) throw new Refusal('已检验的报修不能修改')
  return report
}
/**
 * The array is new but the items are the orders' own, so assigning to one found here changes its
 * order.
 */
const orderItems = () => orders.flatMap(({ items }) => items)

const recordAnswers: Answers = {
  'MaintRepairRecord/GetByPage': ({ data }) => {
    const wanted = reports
      .map(namedReport)
      .filter((report) => within(report.repair_time, data) && fits(data.vehicle_ids, report.vehicle_id))
      .filter((report) => fits(data.department_id, report.repair_address_id) && fits(data.type_child, report.type_child))
      .filter((report) => fits(data.check_state, report.check_state))
    return page(latestFirst(wanted), data)
  },
  'MaintRepairRecord/GetById': ({ data }) => namedReport(reportById(data.repair_id)),
  'MaintRepairRecord/Add': ({ data }) => {
    // One above the highest id. The 0 covers an empty list, where the first id becomes 1.
    const id = Math.max(0, ...reports.map((report) => report.id)) + 1
    // The fixed fields follow the spread, so a new report starts unchecked whatever the request
    // carries.
    reports.push({ ...data.context, id, check_state: 0, repair_check: null })
  },
  'MaintRepairRecord/Update': ({ data }) => void Object.assign(openReport(data.context.id), data.context),
  'MaintRepairRecord/DeleteMany': ({ data }) => {
    // `openReport` runs again for each id and throws before `splice` for one that is unknown or
    // checked.
    for (const id of data.context) reports.splice(reports.indexOf(openReport(id)), 1)
  },
  'MaintRepairRecord/Check': ({ data }) => void inspect(openReport(data.context.repair_id), data.context),
  'FlowRecord/GetDepartment': () => workshops,
  'FlowRecord/GetShop': ({ data }) => teams.filter(({ dept }) => fits(data.dept_id, dept)).map(({ id, name }) => ({ id, name })),
  'FlowRecord/GetPerson': ({ data }) => teamPersons(data.shop_id),
}

const orderAnswers: Answers = {
  'MaintRepairOrder/GetByPage': ({ data }) => {
    // `is_state` 3 narrows further to orders with a state above 2. The work code matches by part,
    // and a missing one lets every order through.
    const wanted = orders
      .map(namedOrder)
      .filter((order) => within(order.repair_time, data) && fits(data.vehicle_ids, order.vehicle_id))
      .filter((order) => fits(data.maint_depts, order.maint_dept) && fits(data.type_child, order.type_child))
      .filter((order) => fits(data.state, order.state) && fits(data.state_child, order.state_child))
      .filter((order) => (String(data.is_state) !== '3' || order.state > 2) && order.work_code.includes(data.work_code ?? ''))
    return page(latestFirst(wanted), data)
  },
  'MaintRepairOrder/GetMaterialByOrder': ({ data }) => {
    const order = byId(orders, data.work_code, 'work_code')
    // An unknown work code gives an empty list, not a refusal.
    return { list: order ? issuesFor(order) : [] }
  },
  'MaintRepairPick/GetByPage': ({ data }) => ({
    list: orders
      .filter(({ id }) => fits(data.order_ids, id))
      .flatMap(issuesFor)
      .map(({ leave_num, leave_date, house_name, pick_name, material_name, count }) => ({
        ...{ code: leave_num, pick_date: leave_date, warenhouse_name: house_name, pick_user_name: pick_name, material_name, count },
      })),
  }),
  'MaintRepairOrder/AddToOrderItem': ({ data }) => {
    const order = byId(orders, data.context.order_id)
    if (!order) throw new Refusal('工单不存在')
    // Item ids are unique across all orders, as update and delete look them up without the order.
    // The first is at least 1001.
    order.items.push({ ...data.context, id: Math.max(1000, ...orderItems().map(({ id }) => id)) + 1 })
    // The first item moves an order from state 1 to 2; orders in other states keep theirs.
    if (order.state === 1) order.state = 2
  },
  'MaintRepairOrder/UpdateOrderItem': ({ data }) => {
    const item = byId(orderItems(), data.context.id)
    if (!item) throw new Refusal('派工记录不存在')
    Object.assign(item, data.context)
  },
  'MaintRepairOrder/DeleteByIds': ({ data }) => {
    for (const order of orders) order.items = order.items.filter(({ id }) => !fits(data.context, id))
  },
  'MaintainProject/List': ({ data }) => ({ list: projects.filter(({ i_group_id }) => fits(data.i_group_id, i_group_id)) }),
}

/** Repair reports, repair orders and parts. */
export const repairs: Answers = {
  ...recordAnswers,
  ...orderAnswers,
  'Material/GetByPage': ({ data }) =>
    page(
      materials.filter(({ id, main_id }) => fits(data.id, id) && fits(data.main_id, main_id)).map(({ price, ...shown }) => shown),
      data,
    ),
  'Material/GetGroup': () => [{ id: 0, name: '全部物料', children: materialGroups }],
  'TimerHouse/GetByPage': ({ data }) => ({ list: stockPlaces(data.material_id) }),
}
