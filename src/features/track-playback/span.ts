import type { TrackSpan } from '@/clients/dispatch/track'
import { onShow } from '@/shell/screen'
import { useSharedState } from '@/shell/shared-state'
import { formatDate } from '@/utils/date-format'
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

/** The range calendar opens on the days that show, also where another screen chose them: whole ones, as such a stretch may last minutes. */
export function openCalendarOn({ beginTime, endTime }: Pick<TrackQuery, 'beginTime' | 'endTime'>): void {
  const shared = useSharedState()
  const { startDate, startTime, endDate, endTime: lastTime } = shared.DateSelect ?? {}
  if (`${startDate} ${startTime}` === beginTime && `${endDate} ${lastTime}` === endTime) return
  shared.DateSelect = { startDate: formatDate(beginTime), startTime: '00:00:00', endDate: formatDate(endTime), endTime: '23:59:59' }
}

/** Runs whenever the user comes back to a kept screen, but not at its first display. */
export function onReturn(run: () => void): void {
  let shown = false
  onShow(() => {
    if (shown) run()
    shown = true
  })
}
