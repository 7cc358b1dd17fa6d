import type { LocationQuery } from 'vue-router'
import { formatDate, formatDateTime } from '@/utils/date-format'
import type { TrackQuery } from './track'

type Period = Pick<TrackQuery, 'beginTime' | 'endTime'>

/** Begin and end, joined by "," and coded in Base64. */
function decoded(dt: string): Period | undefined {
  try {
    const [beginTime = '', endTime = ''] = atob(dt).split(',')
    return formatDateTime(beginTime) && formatDateTime(endTime) ? { beginTime, endTime } : undefined
  } catch {
    return undefined
  }
}

/** `dt` names the period, else `bdt`; `edt` ends it in any case. There is none when `dt` can't be read. */
export function queryOfAddress({ vehid, bdt, edt, dt }: LocationQuery, now: Date): { vehicle: { id: string }; period?: Period } {
  const vehicle = { id: String(vehid ?? '') }
  const day = formatDate(now)
  const coded = dt ? decoded(String(dt)) : { beginTime: String(bdt || `${day} 00:00:00`), endTime: `${day} 23:59:59` }
  return { vehicle, period: coded && { ...coded, ...(edt && { endTime: String(edt) }) } }
}
