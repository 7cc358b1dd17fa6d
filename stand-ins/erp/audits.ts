/*
 * Keeps driver audit records in memory and answers requests to list, save and delete them, along
 * with the tree of items they are based on. A record stores ids plus its line and group names; the
 * names of vehicle, driver, department and items are looked up whenever the list is read. Saving
 * therefore needs only ids from the form.
 */
import { type Answers, page, Refusal } from '../answers.ts'
import { departmentName } from '../company/departments.ts'
import { dictionary } from '../company/dictionary.ts'
import { staff } from '../company/people.ts'
import { vehicleRecords } from '../company/records.ts'
import { momentText } from '../company/trips.ts'

const basis = (i_id: number, c_name: string, c_fee: number, n_score: number) => ({ i_id, c_name, c_fee, n_score })
const bases = [
  {
    i_id: 1,
    c_name: '行车安全',
    children: [basis(11, '行车中使用手机', -200, -3), basis(12, '未系安全带', -50, -1), basis(13, '闯红灯', -500, -6)],
  },
  { i_id: 2, c_name: '服务质量', children: [basis(21, '未按站停靠', -100, -2), basis(22, '拾金不昧', 100, 2)] },
]

interface Audit {
  i_id: number
  i_vehicle_id: unknown
  i_driver_id: unknown
  i_department_id: unknown
  c_source: unknown
  c_violation_item: unknown
  i_check_id: unknown
  i_line_id: unknown
  group_name: string
  line_name: string
  d_violation_date: string
  check_amount: unknown
  check_core: unknown
  c_remark: string | null
  check_state: number
}

/**
 * An unknown code or entry gives ''. The entry is compared as text, so 2 and '2' find the same
 * name.
 */
const entryName = (code: string, entry: unknown) =>
  dictionary([code])[0]?.dic_detls.find(({ c_code }) => c_code === String(entry))?.c_name ?? ''
const byId = <T extends { id: unknown }>(rows: readonly T[], id: unknown) => rows.find((row) => String(row.id) === String(id))

/** A record with all names that follow from its ids. */
function named(audit: Audit) {
  const { v_num = '', lp_num = '' } = byId(vehicleRecords(), audit.i_vehicle_id) ?? {}
  return {
    ...audit,
    ...{ v_num, lp_num, driver_name: byId(staff, audit.i_driver_id)?.name ?? '' },
    source_name: entryName('driver-violation-resource', audit.c_source),
    violation_item_name: entryName('driver-violation-project', audit.c_violation_item),
    department: audit.i_department_id ? departmentName(Number(audit.i_department_id)) : '',
    check_item: bases.flatMap(({ children }) => children).find(({ i_id }) => String(i_id) === String(audit.i_check_id))?.c_name ?? '',
  }
}

const DAY = 86_400_000
const drivers = staff.filter(({ driverId }) => driverId)
/**
 * Ids fall from 700 to 667 as the dates get older. At index 4, for example, the id is 696, the
 * item is 22 with a fee of 100, the violation item is empty, and the date lies 2.4 days and one
 * hour back.
 */
let records: Audit[] = Array.from({ length: 34 }, (_, at) => {
  const vehicle = vehicleRecords()[at % 12]
  const found = bases.flatMap(({ children }) => children)[at % 5]
  return {
    i_id: 700 - at,
    ...{ i_vehicle_id: vehicle?.id, i_driver_id: drivers[at % drivers.length]?.id, i_department_id: 13 },
    ...{ i_line_id: vehicle?.line_id, line_name: vehicle?.line_name ?? '', group_name: vehicle?.group_name ?? '' },
    ...{ c_source: String((at % 3) + 1), c_violation_item: at % 4 ? String((at % 4) + 1) : '', i_check_id: found?.i_id },
    ...{ check_amount: found?.c_fee, check_core: found?.n_score, c_remark: at % 3 ? null : '已当面告知' },
    ...{ d_violation_date: momentText(Date.now() - at * 0.6 * DAY - 3_600_000), check_state: at % 3 ? 1 : 0 },
  }
})

/** Audit records and what they are based on. */
export const audits: Answers = {
  'DriverViolation/GetRecord': ({ data }) => {
    // The dates are compared as text, so '' and '9' stand for an open start and end.
    const { violation_date_start: from = '', violation_date_end: to = '9', driver_id } = data
    // An empty driver_id list means all drivers, just like a missing one. Filtering makes a new
    // array, so the sort doesn't reorder the stored records.
    const wanted = records
      .filter(({ d_violation_date }) => d_violation_date >= from && d_violation_date <= to)
      .filter(({ i_driver_id }) => !driver_id?.length || driver_id.map(String).includes(String(i_driver_id)))
      .sort((a, b) => b.d_violation_date.localeCompare(a.d_violation_date))
    return page(wanted.map(named), data)
  },
  'DriverViolation/SetRecord': ({ data }) => {
    // i_id is split off so that it only serves to find the record: an edit keeps the stored id and
    // a new record gets the highest id plus one.
    const { i_id, ...own } = data.context
    if (!own.i_vehicle_id || !own.i_driver_id) throw new Refusal('车辆和驾驶员不能为空')
    const line_name = byId(vehicleRecords(), own.i_vehicle_id)?.line_name ?? ''
    const before = records.find((one) => String(one.i_id) === String(i_id))
    // An edit overwrites just the fields that were sent. For a new record, line_name and
    // check_state 0 are defaults that the form may replace, because own is spread after them.
    if (before) Object.assign(before, own)
    else records.push({ line_name, check_state: 0, ...own, i_id: Math.max(0, ...records.map((one) => one.i_id)) + 1 })
  },
  'DriverViolation/DeleteRecord': ({ data }) => {
    // Ids that match no record are passed over without a refusal. The array is replaced and not
    // changed in place, so other code must read records afresh and not keep a reference.
    records = records.filter(({ i_id }) => !data.context.map(String).includes(String(i_id)))
  },
  'RewardPunish/GetItemsTree': () => bases,
}
