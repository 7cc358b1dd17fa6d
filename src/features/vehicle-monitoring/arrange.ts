import type { OptionGroups } from '@/widgets/search/ChoicePanel.vue'
import { datePieces, type LiveVehicle } from './vehicle-state'

export type SortRecord = Record<'sorts' | 'properties', string>
export type FilterRecord = Record<'local' | 'options' | 'monitoring' | 'functionStatue', string>

export const SORT_GROUPS: OptionGroups<SortRecord> = [
  { field: 'sorts', title: '排序方式', options: ['正序排序', '倒序排序'] },
  { field: 'properties', title: '排序属性', options: ['自编号', '车牌号', '最新定位时间', '速度', '线路'] },
]
export const FILTER_GROUPS: OptionGroups<FilterRecord> = [
  { field: 'local', title: '车辆定位状态', options: ['全部', '在线', '离线', '离线1天内', '离线1-3天内', '离线3天以上'] },
  { field: 'options', title: '车辆运营状态', options: ['全部', '运营', '非运营', '停运', '放空', '故障', '包车', '事故', '加油'] },
  { field: 'monitoring', title: '视频监控状态', options: ['已安装', '未安装', '监控在线', '监控离线'] },
  { field: 'functionStatue', title: '车辆运行状态', options: ['全部', '行驶中', '停车中'] },
]
export const DEFAULT_SORT: SortRecord = { sorts: '正序排序', properties: '自编号' }
export const NO_FILTER: FilterRecord = { local: '', options: '', monitoring: '', functionStatue: '' }

export function filterVehicles(list: readonly LiveVehicle[], { local, options, monitoring, functionStatue }: FilterRecord): LiveVehicle[] {
  const all = (option: string) => !option || option === '全部'
  return list.filter(
    (car) =>
      (all(local) || car.carOnLine === local || car.carOutLineTime === local) &&
      (all(options) || (options === '非运营' ? car.VehicleSituation !== '运营' : car.VehicleSituation === options)) &&
      (!monitoring || car.videoOntimeSituation === monitoring || car.videoState === monitoring) &&
      (all(functionStatue) || car.drivingState === functionStatue),
  )
}

type Key = string | number

const moment = (text: string) => {
  const [year = 0, month = 1, day = 0, hours = 0, minutes = 0, seconds = Number.NaN] = datePieces(text)
  return new Date(year, month - 1, day, hours, minutes, seconds).getTime()
}

/** What each property sorts by. Without an entry the list keeps its order. */
const KEYS: Record<string, (car: LiveVehicle) => Key | undefined> = {
  车牌号: (car) => car.vehicle_code,
  最新定位时间: (car) => -moment(car.gps_time ?? ''),
  速度: (car) => Number(car.speed || 0),
  线路: (car) => Number(car.line_id),
}

/** The province's character from the last to the first, the rest ascending. A plate that begins another one equals it. */
function comparePlates(a: string, b: string): number {
  if (a[0] !== b[0]) return b.charCodeAt(0) - a.charCodeAt(0)
  for (let i = 1; i < Math.min(a.length, b.length); i++) if (a[i] !== b[i]) return a.charCodeAt(i) - b.charCodeAt(i)
  return 0
}

/** A new list in the order asked for. Vehicles without a usable key come last. */
export function sortVehicles(list: readonly LiveVehicle[], { sorts, properties }: SortRecord): LiveVehicle[] {
  const keyOf = KEYS[properties]
  const way = { 正序排序: 1, 倒序排序: -1 }[sorts]
  if (!keyOf || !way) return [...list]
  const keyed: { car: LiveVehicle; key: Key }[] = []
  const others: LiveVehicle[] = []
  for (const car of list) {
    const key = keyOf(car)
    if (key == null || key === '' || Number.isNaN(key)) others.push(car)
    else keyed.push({ car, key })
  }
  const compare = (a: Key, b: Key) => (typeof a === 'number' ? a - Number(b) : comparePlates(a, String(b)))
  keyed.sort((a, b) => way * compare(a.key, b.key))
  return [...keyed.map(({ car }) => car), ...others]
}
