import { runtimeConfig } from '../runtime-config'
import type { MapAdapter, MapService, PathService } from './port'

export { toMapCoordinates } from './coordinates'
export type * from './port'

/** With a key the map service draws; without one, the module that the settings name. */
const adapter = (): Promise<MapAdapter> =>
  runtimeConfig.mapKey ? import('./live') : import(/* @vite-ignore */ runtimeConfig.mapServiceURL)

export const loadMap = async (): Promise<MapService> => (await adapter()).loadMap()
export const loadMapUI = async (): Promise<PathService> => (await adapter()).loadMapUI()
