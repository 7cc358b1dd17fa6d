import { byEdition } from '@/clients/runtime-config'
import { readOrStore, storedRecord } from '@/clients/settings'
import { DEFAULT_SORT, type SortRecord } from './arrange'

/** Something that can be switched on and off. `iconname` names the list icon that it governs. */
export interface Toggle {
  name: string
  shows: boolean
  iconname?: string
  path?: string
}

const ICON_TOGGLES: Record<string, string> = {
  地图: '查看地图',
  轨迹: '轨迹回放',
  视频: '实时视频',
  回放: '录像回放',
  短信: '发送短信',
  班次: '计划班次',
  语音: '语音对讲',
}
export const iconToggles = (icons: string): Toggle[] =>
  icons.split(' ').map((iconname) => ({ name: ICON_TOGGLES[iconname] ?? iconname, shows: true, iconname }))

/** What the settings screen offers until a vehicle list has stored its own icons. */
const OFFERED = { enterprise: '地图 轨迹 短信 班次', manager: '地图 轨迹 视频 回放 短信 班次 语音', dispatch: '地图 轨迹 班次' }
export const offeredIcons = (): Toggle[] => iconToggles(byEdition(OFFERED))

/** What the map shows. The stored record is read by position. */
const MAP_TOGGLES = [
  ['number', '显示车号', true],
  ['speed', '显示速度', true],
  ['lines', '显示线路', true],
  ['stations', '显示站点', true],
  ['stationNames', '显示站点名称', false],
  ['folded', '折叠车辆', false],
] as const
export type MapSwitches = Record<(typeof MAP_TOGGLES)[number][0], boolean>
export const mapToggles = (): Toggle[] => MAP_TOGGLES.map(([, name, shows]) => ({ name, shows }))

export function mapSwitches(): MapSwitches {
  const stored = readOrStore('MapSetting', mapToggles())
  const switches = {} as MapSwitches
  MAP_TOGGLES.forEach(([key, , shows], i) => void (switches[key] = stored[i]?.shows ?? shows))
  return switches
}

/** Whether vehicles go by their plate number in place of their own number. */
export function namedByPlate(otherwise: boolean): boolean {
  const stored = String(storedRecord<string | number>('carNum', ''))
  return stored ? stored !== '0' : otherwise
}

export function refreshSeconds(): number {
  const seconds = Number(readOrStore<string | number>('RefreshTime', 10))
  return seconds > 0 ? seconds : 10
}

export const listToggles = (otherwise: Toggle[]): Toggle[] => readOrStore('vehicleIsShowOption', otherwise)
export const sortSetting = (): SortRecord => readOrStore('SettingSort', DEFAULT_SORT)
