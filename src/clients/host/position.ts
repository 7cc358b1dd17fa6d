import { registerHandler } from '.'

/** Where the phone is, in satellite coordinates. */
export interface Position {
  lat: number
  lng: number
  /** Degrees from north, when the phone app knows them. */
  azimuth?: number
}

const numberIn = (text = '') => (text.trim() ? Number(text) : Number.NaN)

/** Reads "lat,lng" or "lat,lng,azimuth"; nothing for a text that is no position, like the '' of a phone without a fix. */
export function readPosition(text: string): Position | undefined {
  const [lat = Number.NaN, lng = Number.NaN, azimuth = Number.NaN] = String(text).split(',').map(numberIn)
  if (!(Math.abs(lat) <= 90 && Math.abs(lng) <= 180)) return undefined
  return Number.isFinite(azimuth) ? { lat, lng, azimuth } : { lat, lng }
}

/**
 * Runs whenever the phone app reports where it is, with nothing while it has no fix. `answer` is what it hears first.
 * The screen that asked last gets the reports, until it calls the function returned.
 */
export const onPosition = (answer: string, run: (position: Position | undefined) => void): (() => void) =>
  registerHandler('js_getGPS', answer, (text) => run(readPosition(text)))

/** Whole metres count: 99.4 is within 100, 99.5 isn't. */
export const inRange = (metres: number, limit: number | string): boolean => Math.round(metres) < Number(limit)
