import { storedRecord, writeSetting } from '@/clients/settings'

export interface ScheduleDisplayOptions {
  /** Kept as it is stored. */
  sortingNo: number
  /** What vehicles are called by: 0 their plate, 1 their self-number. */
  ShowCarNo: number
}

export const scheduleDisplay = (): ScheduleDisplayOptions => ({
  ...{ sortingNo: 0, ShowCarNo: 0 },
  ...storedRecord<Partial<ScheduleDisplayOptions>>('SchedulingType', {}),
})
export const saveScheduleDisplay = (options: ScheduleDisplayOptions): void => writeSetting('SchedulingType', JSON.stringify(options))

/** By `ShowCarNo`. */
export const CAR_NUMBERS = ['车牌号', '自编号']
