import { pushNextVC } from '@/clients/host'
import { edition, runtimeConfig } from '@/clients/runtime-config'

/** The screen behind a function's tile, by the function's name. */
const FunctionMenuRoute = new Map([
  ['地图监控', 'mapMonitoring'],
  ['行车示意图', 'bus-sketch'],
  ['轨迹回放', 'track-playback'],
  ['站点采集', 'site-collection'],
  ['里程统计', 'MileageStatistics'],
  ['班次管理', 'shift-management'],
  ['排班管理', 'SchedulingManage'],
])
/** Where the editions differ. */
const ownRoute = {
  enterprise: ['考勤统计', 'AttendanceManagement'],
  manager: ['考勤统计', 'AttendanceManagement'],
  dispatch: ['更多', 'menu'],
}

/** A function's tile; the operator's server has the pictures, by the name of a function. */
export const tileOf = (name: string, picture = name): { name: string; paths: string } => ({
  name,
  paths: `${runtimeConfig.menuIconBaseUrl}/download/功能列表/${picture}.png`,
})

/** Opens a function in a web view of its own. The phone app decides what becomes of one without a screen here. */
export function openFunction(name: string): void {
  const [own, ownPath = ''] = ownRoute[edition()]
  pushNextVC({ title: '功能列表', subTitle: name, path: name === own ? ownPath : (FunctionMenuRoute.get(name) ?? '') })
}
