import { dictionary } from './dictionary.ts'
import { staff } from './people.ts'
import { lineRecords, vehicleRecords } from './records.ts'
import { momentText } from './trips.ts'

const COSTS = [
  ...['n_fee', 'n_medical_fee', 'n_missed_fee', 'n_nursing_fee', 'n_food_fee', 'n_traffic_fee'],
  ...['n_actual_fee', 'n_insurance_post_fee', 'n_insurance_pay_fee', 'n_personal_fee', 'n_loss_fee'],
]

/** As it was sent, with what the service adds. */
export interface Accident {
  i_id: number
  /** "1" an own report, "2" somebody else's. */
  state: string
  check_state: number
  i_vehicle_id: unknown
  i_driver_id: unknown
  i_line_id: unknown
  i_accident_duty: unknown
  accident_reasons: unknown[]
  d_accident_date: string
  n_loss_fee: unknown
  [field: string]: unknown
}
export interface Attachment {
  i_id: number
  i_main_id: number
  i_type: 1
  c_path: string
  c_name: string
}

const same = (a: unknown, b: unknown) => String(a) === String(b)
const entryName = (code: string, entry: unknown) => dictionary([code])[0]?.dic_detls.find(({ c_code }) => same(c_code, entry))?.c_name ?? ''
const personName = (id: unknown) => staff.find((person) => same(person.id, id))?.name ?? ''
const CHECKS = ['未审核', '已审核', '审核中', '已退回']

/** A record with all names that follow from its ids and codes. */
export function named(accident: Accident) {
  const vehicle = vehicleRecords().find(({ id }) => same(id, accident.i_vehicle_id))
  return {
    ...accident,
    ...{ vehicle_number: vehicle?.v_num ?? '', lincense_plate_number: vehicle?.lp_num ?? '', department_name: vehicle?.group_name ?? '' },
    line: lineRecords().find(({ id }) => same(id, accident.i_line_id))?.name ?? '',
    ...{ driver_name: personName(accident.i_driver_id), agent: personName(accident.i_result_person) },
    check_state_name: CHECKS[accident.check_state],
    accident_nature: entryName('accident-natures', accident.i_accident_nature),
    accident_duty: entryName('accident-zr', accident.i_accident_duty),
    accident_type: entryName('accident-type', accident.i_accident_type),
    accident_reason: accident.accident_reasons.map((code) => entryName('accident-reason', code)).join(),
    accident_category: entryName('accident-lb', accident.i_accident_category),
    accident_address_type: entryName('accident-ddlb', accident.i_accident_address_type),
    accident_total_fee: accident.n_medical_fee ?? null,
  }
}

const DAY = 86_400_000
const STORIES = [
  ['胜利路口', '右转时与非机动车发生刮擦，无人员受伤'],
  ['市政府站', '进站急刹，一名乘客摔倒，已送人民医院检查'],
  ['药都大道', '前车急停，跟车过近追尾，前保险杠变形'],
  ['北门停车场', '倒车时碰到立柱，左侧后视镜损坏'],
] as const
const drivers = staff.filter(({ driverId }) => driverId)

export const accidents: Accident[] = Array.from({ length: 36 }, (_, at) => {
  const vehicle = vehicleRecords()[(at * 5) % 24]
  const [c_accident_address, c_describe] = STORIES[at % STORIES.length] as (typeof STORIES)[number]
  const [medical, repair, paid] = [at % 4 === 1 ? 860.5 : 0, 300 + (at % 7) * 120, at % 3 ? 200 : 0]
  return {
    ...{ i_id: 900 - at, state: at % 6 === 4 ? '2' : '1', check_state: at % 4 },
    ...{
      i_vehicle_id: vehicle?.id,
      i_line_id: vehicle?.line_id,
      i_driver_id: drivers[at % 5]?.id,
      d_accident_date: momentText(Date.now() - at * 0.35 * DAY - 3_600_000),
    },
    ...{ i_accident_nature: String((at % 3) + 1), i_accident_duty: String((at % 5) + 1), i_accident_type: String((at % 4) + 1) },
    ...{ accident_reasons: [String((at % 5) + 1)], i_accident_category: '1', i_accident_address_type: String((at % 4) + 1) },
    ...{ c_accident_address, c_describe, i_result_person: at % 2 ? 1001 : null, d_result_date: null, c_result_remark: null },
    ...Object.fromEntries(COSTS.map((field) => [field, null])),
    ...{
      n_medical_fee: medical || null,
      n_actual_fee: repair,
      n_insurance_pay_fee: paid || null,
      n_loss_fee: medical + repair - paid,
      c_fee_remark: null,
    },
  }
})

const picture = (colour: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="240" height="180"><rect width="240" height="180" fill="${colour}"/><rect x="40" y="60" width="160" height="70" rx="12" fill="#fff"/></svg>`)}`
export const attachments: Attachment[] = [
  { i_id: 1, i_main_id: 900, i_type: 1, c_path: picture('#8fa9c4'), c_name: '现场1.png' },
  { i_id: 2, i_main_id: 900, i_type: 1, c_path: picture('#c4a98f'), c_name: '现场2.png' },
  { i_id: 3, i_main_id: 899, i_type: 1, c_path: picture('#9fc48f'), c_name: '车损.png' },
]
