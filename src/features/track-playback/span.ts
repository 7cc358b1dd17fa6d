import type { TrackSpan } from '@/clients/dispatch/track'
import { onShow } from '@/shell/screen'
import { useSharedState } from '@/shell/shared-state'
import { formatDate, formatTime } from '@/utils/date-format'
import type { TrackQuery } from './track'

/**
 * The stretch that the speed analysis wants to see on the map, if it does: once. It has taken the earlier vehicle away.
 * A playback screen asks when it begins, too: the page may have been loaded anew during the analysis.
 */
export function takeSpan(): TrackSpan | undefined {
  const shared = useSharedState()
  const span = shared.TrajectoryCar
  if (shared.carMes || !span) return undefined
  shared.TrajectoryCar = null
  return span
}

export const spanQuery = ({ vehicle_id: id, vehicle_code: name, fromTime, toTime }: TrackSpan): TrackQuery => ({
  id,
  name,
  beginTime: fromTime ?? '',
  endTime: toTime ?? '',
})

/** The range calendar opens on the period that shows, also where that was chosen on another screen. */
export function openCalendarOn({ beginTime, endTime }: Pick<TrackQuery, 'beginTime' | 'endTime'>): void {
  const [startDate, endDate] = [formatDate(beginTime), formatDate(endTime)]
  useSharedState().DateSelect = { startDate, startTime: formatTime(beginTime), endDate, endTime: formatTime(endTime) }
}

/** Runs whenever the user comes back to a kept screen, but not at its first display. */
export function onReturn(run: () => void): void {
  let shown = false
  onShow(() => {
    if (shown) run()
    shown = true
  })
}
