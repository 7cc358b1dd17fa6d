/*
 * Keeps the monthly fuel records of vehicles in memory and lists, adds, changes and deletes them.
 * Three months of records for diesel vehicles are made at load. A record holds ids only for
 * vehicle and line; their names are looked up each time it is shown. Ids are compared as text
 * throughout, since requests may bring either form.
 */
import { type Answers, type Ask, page, Refusal } from '../answers.ts'
import { clock, nextId } from '../company/flows.ts'
import type { Person } from '../company/people.ts'
import { lineRecords, vehicleRecords } from '../company/records.ts'

/** What a vehicle used in a month; `day` is the month's first. */
interface Fuel {
  id: number
  vehicle_id: number
  line_id: number | null
  /**
   * Serves as the month's key: the check for duplicates compares it whole, so any other day of the
   * month would count as a different entry.
   */
  day: string
  value: number | string
  remark: string
  by: string
  created_date: string
}

const firstDay = (monthsAgo: number) => {
  const now = new Date()
  // Date carries a negative month into the year before: in January, two months ago is 1 November.
  return clock(new Date(now.getFullYear(), now.getMonth() - monthsAgo, 1)).slice(0, 10)
}
const burning = vehicleRecords().filter(({ fuel_name }) => fuel_name === '柴油')

/** This month and the two before, the newest first. */
const records: Fuel[] = [0, 1, 2].flatMap((ago) =>
  burning.map(({ id, line_id }, at) => ({
    id: nextId(),
    vehicle_id: id,
    line_id,
    day: firstDay(ago),
    value: 1180 + ((at * 137 + ago * 61) % 400) + 0.5 * (at % 2),
    remark: at % 4 ? '' : '含空调用油',
    by: '吴芳',
    created_date: clock(),
  })),
)

/**
 * The check state isn't stored but follows from the day: the present month is unchecked, any other
 * checked. A vehicle no longer found leaves its fields undefined.
 */
function shown({ id, vehicle_id, line_id, day, value, remark, by, created_date }: Fuel) {
  const vehicle = vehicleRecords().find((one) => String(one.id) === String(vehicle_id))
  return {
    id,
    vehicle_id,
    line_id,
    ex_vehicle_number: vehicle?.v_num,
    ex_lincense_plate_number: vehicle?.lp_num,
    lincense_plate_number: vehicle?.lp_num,
    ex_department_name: vehicle?.group_name,
    ex_line_name: lineRecords().find((one) => String(one.id) === String(line_id))?.name ?? '',
    ex_type: vehicle?.fuel_name,
    ex_type_name: vehicle?.name,
    year_month: day.slice(0, 7),
    oil_date: day,
    value,
    remark,
    ex_created_name: by,
    created_date,
    check_state: day === firstDay(0) ? 0 : 1,
    check_state_name: day === firstDay(0) ? '未审核' : '已审核',
  }
}

function keep({ data, person }: Ask): void {
  const { id, oil_date: day, vehicle_id, ...rest } = data.context
  // Without an id this compares with the text 'undefined', which matches no numbered record, so a
  // new entry is checked against all.
  const isOne = (one: Fuel) => String(one.id) === String(id)
  // Leaves out the record being edited, which would otherwise clash with itself, and runs before
  // anything is written.
  if (records.some((one) => !isOne(one) && String(one.vehicle_id) === String(vehicle_id) && one.day === day))
    throw new Refusal('该车辆本月油耗已录入')
  const known = records.find(isOne)
  if (id && !known) throw new Refusal('记录不存在')
  // An edit changes the record in place and keeps its id, as the id was taken out of rest. A new
  // one gets its id, author and time here.
  if (known) Object.assign(known, { ...rest, day, vehicle_id })
  else records.unshift({ ...rest, id: nextId(), vehicle_id, day, by: (person as Person).name, created_date: clock() })
}

/** What vehicles used, month by month. */
export const inspectionFuel: Answers = {
  'VehicleOilRecord/List': ({ data }) => {
    // An empty selection means all vehicles and not none.
    const vehicles = new Set((data.vehicle_ids as unknown[]).map(String))
    const found = records.filter(
      ({ day, vehicle_id }) => day.startsWith(data.year_month) && (!vehicles.size || vehicles.has(String(vehicle_id))),
    )
    return page(found.map(shown), data)
  },
  'VehicleOilRecord/AddOrEdit': keep,
  'VehicleOilRecord/BatchDelete': ({ data }) => {
    for (const id of data.context) {
      // Searched anew for each id, because every splice shifts the positions behind it.
      const at = records.findIndex((one) => String(one.id) === String(id))
      if (at < 0) throw new Refusal('记录不存在')
      records.splice(at, 1)
    }
  },
}
