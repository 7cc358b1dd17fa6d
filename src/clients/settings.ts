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

export function writeSetting(name: SettingName, text: string): void {
  try {
    localStorage.setItem(`DS${name}`, text)
  } catch {
    // The store is full: what it held stays.
  }
}
