import type { VehicleAction } from '@/widgets/functions/vehicle-actions'
import { fromCommands, fromHost, type LineSource } from '@/widgets/map'
import { iconToggles, type Toggle } from './monitor-settings'

/** Where the monitoring screens of dispatchers and drivers, and those of the editions, differ. */
export interface Monitor {
  /** Icons of a list entry. */
  row: VehicleAction[]
  /** Icons show in the order of the stored switches, and only those that have one. */
  bySwitch: boolean
  /** Stored when there are no switches yet. */
  switches: Toggle[]
  /** Icons of the panel on the map. */
  panel: VehicleAction[]
  lines: LineSource
  /** Stations are equal dots without names. */
  dots: boolean
  /** The address of a vehicle without a satellite position is that of its place on the map. */
  addressByMap: boolean
  /** A choice of vehicles from more lines is refused. */
  mostLines?: number
  /** The phone app of this edition gets the fields of a request in another order. */
  pathFirst?: boolean
}

const MAP: VehicleAction = { name: '地图' }
const DETAILS: VehicleAction = { name: '详情' }
const TRACK: VehicleAction = { name: '轨迹', path: 'track-playback' }
const SMS: VehicleAction = { name: '短信', path: 'sendSMS' }
const TRIPS: VehicleAction = { name: '班次', path: 'flight-information' }
const byTitle = (...names: VehicleAction['name'][]): VehicleAction[] => names.map((name) => ({ name }))

const dispatcher = { bySwitch: true, lines: fromHost, dots: true, addressByMap: true }

export const DISPATCHER: Record<'enterprise' | 'manager', Monitor> = {
  enterprise: {
    ...dispatcher,
    row: [MAP, TRACK, SMS, TRIPS],
    switches: iconToggles('地图 轨迹 回放 短信 班次'),
    panel: [DETAILS, TRACK, SMS, TRIPS],
  },
  manager: {
    ...dispatcher,
    row: [MAP, TRACK, SMS, TRIPS, ...byTitle('视频', '回放', '语音')],
    switches: iconToggles('地图 轨迹 视频 回放 短信 班次 语音'),
    panel: [DETAILS, TRACK, { name: '视频', path: '' }, SMS, TRIPS, { name: '语音', path: '' }],
    mostLines: 10,
  },
}

const driver = { bySwitch: false, lines: fromCommands, dots: false, addressByMap: false, switches: iconToggles('地图 轨迹 班次') }
const driverRow: VehicleAction[] = [MAP, { name: '轨迹', path: 'driver_TrackPlayback' }]
const driverPanel = byTitle('详情', '轨迹', '视频', '回放', '短信', '班次', '语音')
const dispatchRow: VehicleAction[] = [MAP, TRACK, { name: '班次', path: 'shift-management' }]

export const DRIVER: Record<'enterprise' | 'manager' | 'dispatch', Monitor> = {
  enterprise: { ...driver, row: driverRow, panel: byTitle('详情', '轨迹', '短信', '班次') },
  manager: { ...driver, row: driverRow, panel: driverPanel },
  dispatch: {
    ...driver,
    row: dispatchRow,
    switches: driver.switches.map((toggle, i) => ({ ...toggle, path: dispatchRow[i]?.path })),
    panel: driverPanel,
    pathFirst: true,
  },
}

/** Icons of a list entry as the user's switches leave them. */
export function rowActions({ row, bySwitch }: Monitor, switches: readonly Toggle[]): VehicleAction[] {
  if (!bySwitch) return row.filter(({ name }) => switches.find(({ iconname }) => iconname === name)?.shows ?? true)
  const shown = switches.filter(({ shows }) => shows).map(({ iconname }) => row.find(({ name }) => name === iconname))
  return shown.filter((action) => action !== undefined) as VehicleAction[]
}
