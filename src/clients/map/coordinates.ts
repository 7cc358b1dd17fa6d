import gcoord from 'gcoord'

/** Satellite coordinates as the map has them. 0, 0 stays 0, 0. */
export function toMapCoordinates(latitude: number | string, longitude: number | string): { lat: number; lon: number } {
  const [lon, lat] = gcoord.transform([Number(longitude), Number(latitude)], gcoord.WGS84, gcoord.GCJ02)
  return { lat, lon }
}
