/** Company cars for errands: plate, what it is, fuel, kilometres, and the day of its last upkeep, if there was one. */
const CARS: [code: string, name: string, kind: string, fuel: string, mile: number, upkeep: string | null][] = [
  ['赣C·A1688', '大众帕萨特', '轿车', '汽油', 68_420, '2024-04-12'],
  ['赣C·A5206', '别克GL8', '商务车', '汽油', 102_350, '2024-03-05'],
  ['赣C·D30117', '比亚迪秦', '轿车', '电', 21_906, null],
  ['赣C·B7718', '江铃皮卡', '皮卡', '柴油', 143_077, '2024-05-20'],
]

export const poolCars = CARS.map(([code, name, kind, oil_kind_name, last_mile, last_maintain], at) => ({
  id: 501 + at,
  code,
  name,
  kind,
  oil_kind_name,
  last_mile,
  last_maintain,
}))
export const poolCarById = (id: unknown): (typeof poolCars)[0] | undefined => poolCars.find((car) => String(car.id) === String(id))
