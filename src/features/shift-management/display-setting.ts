import { readOrStore, storedRecord, writeSetting } from '@/clients/settings'
import { listOf } from '@/utils/list-of'

/** `DSshiftSetting`: what vehicles are called by, 0 their own number or 1 their plate, and what trips are grouped by. */
export interface ShiftSetting {
  choseLocal: string | number
  /** Always three, read by position: line, direction, task number. */
  vehicleListShow: { name: string; shows: boolean }[]
}
const first = (): ShiftSetting => ({
  choseLocal: '0',
  vehicleListShow: [
    { name: '线路分离', shows: true },
    { name: '上下行分离', shows: true },
    { name: '任务号分离', shows: false },
  ],
})

const whole = (setting: ShiftSetting | undefined) => (listOf(setting?.vehicleListShow).length === 3 ? setting : undefined)
/** Nothing until one is stored, or when it can't be read. */
export const storedShiftSetting = () => whole(storedRecord<ShiftSetting | undefined>('shiftSetting', undefined))

/** For the screen that changes it: a default is stored as soon as it is shown. */
export const shiftSetting = (): ShiftSetting => whole(readOrStore('shiftSetting', first())) ?? first()
export const saveShiftSetting = (setting: ShiftSetting): void => writeSetting('shiftSetting', JSON.stringify(setting))

/** Whether the details of a trip name its vehicle by the plate. */
export const namesPlate = (): boolean => String(storedShiftSetting()?.choseLocal ?? 1) !== '0'
