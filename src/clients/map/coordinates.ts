import gcoord from 'gcoord'
import type { LngLat } from './port'

/** Satellite coordinates as the map has them. 0, 0 is no position and stays so, and what is no number counts as 0. */
export function toMapCoordinates(latitude: number | string, longitude: number | string): { lat: number; lon: number } {
  const [lon, lat] = gcoord.transform([Number(longitude) || 0, Number(latitude) || 0], gcoord.WGS84, gcoord.GCJ02)
  return { lat, lon }
}

/** The same as the map takes them. */
export function toMapPoint(latitude: number | string, longitude: number | string): LngLat {
  const { lat, lon } = toMapCoordinates(latitude, longitude)
  return [lon, lat]
}
