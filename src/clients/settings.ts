import { readJson } from './reply'

/** What the device keeps between visits, each under "DS" + its name. */
export type SettingName =
  | 'UserInfo'
  | 'ServerMessage'
  | 'MapSetting'
  | 'RefreshTime'
  | 'SettingSort'
  | 'carNum'
  | 'vehicleIsShowOption'
  | 'StationOption'
  | 'trackPlaybackOption'
  | 'ExTrackPlaybackOption'
  | 'mileagecartype'
  | 'SchedulingType'
  | 'SchedulingLinId'
  | 'DrivingSetting'
  | 'DrivingNum'
  | 'shiftSetting'
  | 'shiftScreen'
  | 'warrantytype'
  | 'Warranty_detaile'
  | 'EmployeUserData'

/** Values are the caller's own text, as a rule JSON; a missing one reads as ''. */
export const readSetting = (name: SettingName): string => localStorage.getItem(`DS${name}`) ?? ''

export const writeSetting = (name: SettingName, text: string): void => keepText(`DS${name}`, text)

/** The record kept under a name, or what holds without one. */
export const storedRecord = <T>(name: SettingName, otherwise: T): T => readJson(readSetting(name), otherwise)

/** The same; when there is none, stores what holds from now on. */
export function readOrStore<T>(name: SettingName, otherwise: T): T {
  const stored = storedRecord<T | undefined>(name, undefined)
  if (stored === undefined) writeSetting(name, JSON.stringify(otherwise))
  return stored ?? otherwise
}

/** When the store is full, what it held stays. */
export function keepText(key: string, text: string, store = localStorage): void {
  try {
    store.setItem(key, text)
  } catch {}
}
