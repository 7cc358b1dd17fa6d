/** Company cars for errands: plate, what it is, fuel, kilometres, seats, and the day of its last upkeep, if there was one. */
const CARS: [code: string, name: string, kind: string, fuel: string, mile: number, seats: number, upkeep: string | null][] = [
  ['赣C·A1688', '大众帕萨特', '轿车', '汽油', 68_420, 5, '2024-04-12'],
  ['赣C·A5206', '别克GL8', '商务车', '汽油', 102_350, 7, '2024-03-05'],
  ['赣C·D30117', '比亚迪秦', '轿车', '电', 21_906, 5, null],
  ['赣C·B7718', '江铃皮卡', '皮卡', '柴油', 143_077, 5, '2024-05-20'],
  ['赣C·A0925', '丰田凯美瑞', '轿车', '汽油', 55_018, 5, '2024-02-27'],
  ['赣C·B3160', '福特全顺', '面包车', '柴油', 88_642, 15, '2024-05-08'],
  ['赣C·D51702', '吉利几何', '轿车', '电', 9_377, 5, null],
  ['赣C·A7713', '本田奥德赛', '商务车', '汽油', 74_280, 7, '2024-01-16'],
  ['赣C·A4409', '大众朗逸', '轿车', '汽油', 131_925, 5, '2024-04-30'],
]
/** Lent without approval; under repair. */
const FREE = ['赣C·D30117']
/**
 * Codes must be written exactly as in `CARS`, since they are looked up as text.
 */
const BROKEN = ['赣C·B7718']
/**
 * Colours go round by position: the sixth car has the first colour again.
 */
const COLOURS = ['#33527a', '#5b6b7c', '#2d7d74', '#8a5a2b', '#70405c']
/**
 * The third place is only for cars in `BROKEN`; the others alternate between the first two.
 */
const PLACES = ['总公司停车场', '东站停车场', '修理厂']

/** A car from the side, as a picture of its own. */
const drawing = (colour: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 220"><path fill="#dfe7ee" d="M0 0h320v220H0z"/><path fill="#b9c4cd" d="M0 165h320v55H0z"/><path fill="${colour}" d="M35 160v-34q4-14 40-18l34-34q6-6 18-6h66q12 0 20 8l28 32q44 2 46 22v30z"/><path fill="#eef4f8" d="M98 106l24-24q4-4 10-4h22v28zm66-28h26q8 0 12 5l20 23h-58z"/><g fill="#222b33"><circle cx="92" cy="160" r="22"/><circle cx="232" cy="160" r="22"/></g><g fill="#c8d0d6"><circle cx="92" cy="160" r="9"/><circle cx="232" cy="160" r="9"/></g></svg>`,
  )}`

/**
 * Ids follow from the position in `CARS`, so a row put in the middle shifts the ids after it. The
 * car at index 2 gets id 503, the first place, no picture because 2 % 4 is 2, and `is_audit` 0
 * because it is in `FREE`. The one at index 3 gets 504, the third place and `bus_state` 3.
 */
export const poolCars = CARS.map(([code, name, kind, oil_kind_name, last_mile, max_count, last_maintain], at) => ({
  id: 501 + at,
  code,
  name,
  kind,
  oil_kind_name,
  last_mile,
  last_maintain,
  max_count,
  last_position: PLACES[BROKEN.includes(code) ? 2 : at % 2],
  duty_name: '孙丽',
  duty_phone: '13800001102',
  is_audit: FREE.includes(code) ? 0 : 1,
  audit_person_name: '李秀英',
  bus_state: BROKEN.includes(code) ? 3 : 1,
  bus_state_name: BROKEN.includes(code) ? '维修中' : '正常',
  img_url: at % 4 === 2 ? '' : drawing(COLOURS[at % COLOURS.length] as string),
}))
export type CompanyCar = (typeof poolCars)[0]
/**
 * Compares as text, so 503 and '503' find the same car; an unknown id gives undefined.
 */
export const poolCarById = (id: unknown): CompanyCar | undefined => poolCars.find((car) => String(car.id) === String(id))
