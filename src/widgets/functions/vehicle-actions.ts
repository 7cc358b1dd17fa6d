import { pushNextVCOfParameter } from '@/clients/host'

/** What a vehicle's icon does. The phone app opens the screen at `path`, or acts by the title alone. */
export interface VehicleAction {
  name: '地图' | '轨迹' | '回放' | '班次' | '短信' | '语音' | '视频' | '详情' | '更多' | '收起'
  path?: string
}

export function openOutside({ name: title, path }: VehicleAction, parameter: object, pathFirst = false): void {
  pushNextVCOfParameter(pathFirst ? { title, path, parameter } : { title, parameter, path })
}
