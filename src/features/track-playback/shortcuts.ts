/** A way on for the vehicle. The phone app opens the screen at `path`, or acts by the title alone. */
export interface Shortcut {
  title: string
  icon: string
  path?: string
}

const TRIPS = { title: '班次', icon: 'timetable' } as const

const trips: Shortcut = { ...TRIPS, path: 'flight-information' }
export const DISPATCHER_SHORTCUTS: Record<'enterprise' | 'manager', Shortcut[]> = {
  enterprise: [trips],
  manager: [{ title: '录像', icon: 'video' }, trips, { title: '掉线', icon: 'offline' }, { title: '报警', icon: 'alarm' }],
}

const driver = (prefix: string): Shortcut[] => [
  { title: '地图', icon: 'map', path: `${prefix}mapMonitoring` },
  { ...TRIPS, path: `${prefix}shift-management` },
]
export const DRIVER_SHORTCUTS = { enterprise: driver('driver_'), manager: driver('driver_'), dispatch: driver('') }
