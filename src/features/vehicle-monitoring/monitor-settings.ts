import { byEdition } from '@/clients/runtime-config'
import { readJson } from '@/clients/reply'
import { readSetting, writeSetting } from '@/clients/settings'
import { DEFAULT_SORT, type SortRecord } from './arrange'

/** Something that can be switched on and off. `iconname` names the list icon that it governs. */
export interface Toggle {
  name: string
  shows: boolean
  iconname?: string
  path?: string
}

const NAMES: Record<string, string> = {
  地图: '查看地图',
  轨迹: '轨迹回放',
  视频: '实时视频',
  回放: '录像回放',
  短信: '发送短信',
  班次: '计划班次',
  语音: '语音对讲',
}
export const iconToggles = (icons: string): Toggle[] =>
  icons.split(' ').map((iconname) => ({ name: NAMES[iconname] ?? iconname, shows: true, iconname }))

/** What the settings screen offers until a vehicle list has stored its own icons. */
const OFFERED = { enterprise: '地图 轨迹 短信 班次', manager: '地图 轨迹 视频 回放 短信 班次 语音', dispatch: '地图 轨迹 班次' }
export const offeredIcons = (): Toggle[] => iconToggles(byEdition(OFFERED))

/** What the map shows. Its readers go by position. */
export const MAP_TOGGLES: readonly Toggle[] = [
  { name: '显示车号', shows: true },
  { name: '显示速度', shows: true },
  { name: '显示线路', shows: true },
  { name: '显示站点', shows: true },
  { name: '显示站点名称', shows: false },
  { name: '折叠车辆', shows: false },
]

/** Reads a record, or stores what holds from now on when there is none. */
function readOrStore<T>(name: string, otherwise: T): T {
  const stored = readJson<T | undefined>(readSetting(name), undefined)
  if (stored === undefined) writeSetting(name, JSON.stringify(otherwise))
  return stored ?? otherwise
}

export interface MapSwitches {
  number: boolean
  speed: boolean
  lines: boolean
  stations: boolean
  stationNames: boolean
  folded: boolean
}
export function mapSwitches(): MapSwitches {
  const stored = readOrStore('MapSetting', MAP_TOGGLES)
  const [number, speed, lines, stations, stationNames, folded] = MAP_TOGGLES.map((toggle, i) => stored[i]?.shows ?? toggle.shows) as boolean[]
  return { number, speed, lines, stations, stationNames, folded } as never
}

/** Whether vehicles go by their plate number in place of their own number. */
export function namedByPlate(otherwise: boolean): boolean {
  const stored = String(readJson<string | number>(readSetting('carNum'), ''))
  return stored ? stored !== '0' : otherwise
}

export function refreshSeconds(): number {
  const seconds = Number(readOrStore<string | number>('RefreshTime', 10))
  return seconds > 0 ? seconds : 10
}

export const listToggles = (otherwise: Toggle[]): Toggle[] => readOrStore('vehicleIsShowOption', otherwise)
export const sortSetting = (): SortRecord => readOrStore('SettingSort', DEFAULT_SORT)
