import { runtimeConfig } from '../runtime-config'
import type { AddressParts, MapAdapter, MapService, PathService } from './port'

export { toMapCoordinates, toMapPoint } from './coordinates'
export type * from './port'

/** With a key the map service draws; without one, the module that the settings name. */
const adapter = (): Promise<MapAdapter> =>
  runtimeConfig.mapKey ? import('./live') : import(/* @vite-ignore */ runtimeConfig.mapServiceURL)

/** A map opened without a centre shows the company's place. */
export async function loadMap(): Promise<MapService> {
  const service = await (await adapter()).loadMap()
  const open: MapService['open'] = (element, { centre = runtimeConfig.mapDefaultCentre, ...options } = {}) =>
    service.open(element, { centre, ...options })
  return { ...service, open }
}
export const loadMapUI = async (): Promise<PathService> => (await adapter()).loadMapUI()

/** An address as people read it; '' for none. */
export const addressText = (parts?: AddressParts): string =>
  parts ? parts.city + parts.district + parts.township + parts.street + parts.streetNumber : ''
