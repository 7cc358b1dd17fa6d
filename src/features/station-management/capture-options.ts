import { readOrStore } from '@/clients/settings'

/** How a surveyor works. */
export interface StationCaptureOptions {
  /** "1": one point for each stop, "2": three. */
  collect_type: string
  /** The name in the list: "1" the full one, "2" the short one. */
  name_type: string
  /** Metres, for a new stop. */
  radius: number
  /** Whether each capture is asked about first. */
  showTips: boolean
  /** Whether the maps name the stops. */
  showStationName?: boolean
}

export const DEFAULT_OPTIONS: StationCaptureOptions = { collect_type: '1', name_type: '1', radius: 50, showTips: true }

export const captureOptions = (): StationCaptureOptions => readOrStore('StationOption', DEFAULT_OPTIONS)

export const hasThreePoints = ({ collect_type }: StationCaptureOptions): boolean => String(collect_type) === '2'
