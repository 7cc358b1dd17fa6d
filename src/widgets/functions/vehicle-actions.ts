import { type NextPageParameterRequest, pushNextVCOfParameter } from '@/clients/host'

/** What a vehicle's icon does. The phone app opens the screen at `path`, or acts by the title alone. */
export interface VehicleAction {
  name: NextPageParameterRequest['title'] | '详情' | '更多' | '收起'
  path?: string
}

export function openOutside({ name, path }: VehicleAction, parameter: object, pathFirst = false): void {
  const title = name as NextPageParameterRequest['title']
  pushNextVCOfParameter(pathFirst ? { title, path, parameter } : { title, parameter, path })
}
