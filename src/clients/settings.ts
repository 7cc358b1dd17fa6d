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

/** For web views without storage: a cookie would send the login context with every request. */
const memory = new Map<string, string>()

/** Values are the caller's own text, as a rule JSON; a missing one reads as ''. */
export function readSetting(name: SettingName): string {
  try {
    return localStorage.getItem(`DS${name}`) ?? ''
  } catch {
    return memory.get(name) ?? ''
  }
}

export function writeSetting(name: SettingName, text: string): void {
  try {
    localStorage.setItem(`DS${name}`, text)
  } catch {
    memory.set(name, text)
  }
}
