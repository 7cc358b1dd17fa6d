import { readOrStore, storedRecord, writeSetting } from '@/clients/settings'
import { listOf } from '@/utils/list-of'

/** `DSshiftSetting`: what vehicles are called by, 0 their own number or 1 their plate, and what trips are grouped by. */
export interface ShiftSetting {
  choseLocal: string | number
  /** Always three, read by position: line, direction, task number. */
  vehicleListShow: { name: string; shows: boolean }[]
}
const DEFAULT: ShiftSetting = {
  choseLocal: '0',
  vehicleListShow: [
    { name: '线路分离', shows: true },
    { name: '上下行分离', shows: true },
    { name: '任务号分离', shows: false },
  ],
}

const whole = (setting: ShiftSetting | undefined) => (listOf(setting?.vehicleListShow).length === 3 ? setting : undefined)
const stored = () => whole(storedRecord<ShiftSetting | undefined>('shiftSetting', undefined))

/** For the screen that changes it: a default is stored as soon as it is shown. */
export const shiftSetting = (): ShiftSetting => structuredClone(whole(readOrStore('shiftSetting', DEFAULT)) ?? DEFAULT)
export const saveShiftSetting = (setting: ShiftSetting): void => writeSetting('shiftSetting', JSON.stringify(setting))

/** Trips are grouped 1 by line, 2 by line and direction, 3 by line and task number, 4 by all three. */
export type ShiftGroupMode = 1 | 2 | 3 | 4
const MODES: Record<string, ShiftGroupMode> = { 'true true true': 4, 'true true false': 2, 'true false true': 3 }

export function shiftGroupMode(): ShiftGroupMode {
  const setting = stored()
  return setting ? (MODES[setting.vehicleListShow.map(({ shows }) => shows).join(' ')] ?? 1) : 2
}

/** Whether the details of a trip name its vehicle by the plate. */
export const namesPlate = (): boolean => String(stored()?.choseLocal ?? 1) !== '0'
