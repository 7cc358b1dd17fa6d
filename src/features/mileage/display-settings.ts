import { storedRecord } from '@/clients/settings'

/** What the mileage cards show of a vehicle. The entries stand in this order and are read by their place. */
export interface MileageDisplaySettings {
  /** 0: the self-number, 1: the plate. */
  cartype: number
  vehicleType: { name: string; shows: boolean; iconname: string }[]
}

const ENTRIES = [
  ['总里程(公里)', '总里程'],
  ['运营里程(公里)', '运营'],
  ['非运营里程(公里)', '非运营'],
  ['开始时间', '开始时间'],
  ['结束时间', '结束时间'],
] as const

export const everythingShown = (): MileageDisplaySettings => ({
  cartype: 0,
  vehicleType: ENTRIES.map(([name, iconname]) => ({ name, shows: true, iconname })),
})

/** What is stored, or `otherwise`; a damaged record counts as none. */
export function storedDisplay(otherwise = everythingShown()): MileageDisplaySettings {
  const stored = storedRecord<Partial<MileageDisplaySettings>>('mileagecartype', {})
  return Array.isArray(stored.vehicleType) ? { ...otherwise, ...stored } : otherwise
}

export const sameLines = (a: MileageDisplaySettings, b: MileageDisplaySettings): boolean =>
  a.vehicleType.every(({ shows }, i) => shows === b.vehicleType[i]?.shows)
