import type { Id } from '@/clients/dispatch/records'
import { VehicleLineCommandClient } from '@/clients/dispatch/vehicle-line'
import { isOk } from '@/clients/reply'
import { runtimeConfig } from '@/clients/runtime-config'
import { listOf } from '@/utils/list-of'

/** The station nearest to the place that the deployment names, of any line; 0: none. */
export async function nearStation(): Promise<Id> {
  const { lat, lon } = runtimeConfig.nearStationPosition ?? {}
  if (lat === undefined || lon === undefined) return 0
  const reply = await VehicleLineCommandClient.get_line_station({ line_id: 0, latitude: String(lat), longitude: String(lon) })
  return (isOk(reply) && Number(listOf(reply.content.data)[0]?.id)) || 0
}
