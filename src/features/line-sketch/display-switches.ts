import { readOrStore, writeSetting } from '@/clients/settings'

/** A kind of vehicles that the sketch shows or hides. */
export interface DisplaySwitch {
  name: string
  checkeds: boolean
}
export type TagKind = 'offline' | 'operating' | 'idle'

/** The stored record is read by position. */
const SWITCHES: [TagKind, string][] = [
  ['offline', '显示离线'],
  ['operating', '显示运营'],
  ['idle', '显示非运营'],
]

export function displaySwitches(): DisplaySwitch[] {
  const stored = readOrStore<DisplaySwitch[]>(
    'DrivingSetting',
    SWITCHES.map(([, name]) => ({ name, checkeds: true })),
  )
  return SWITCHES.map(([, name], i) => ({ name, checkeds: stored[i]?.checkeds ?? true }))
}
export const saveSwitches = (switches: readonly DisplaySwitch[]): void => writeSetting('DrivingSetting', JSON.stringify(switches))

export const shownKinds = (): ReadonlySet<TagKind> => {
  const switches = displaySwitches()
  return new Set(SWITCHES.filter((_, i) => switches[i]?.checkeds).map(([kind]) => kind))
}
