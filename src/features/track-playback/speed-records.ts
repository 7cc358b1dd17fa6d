import type { SpeedRecord, TrackPoint } from '@/clients/dispatch/track'

/** "2021/04/22,09:40" for "2021-04-22 09:40:55". */
export const minuteLabel = ({ GpsTime }: TrackPoint): string =>
  String(GpsTime ?? '')
    .split(':')
    .slice(0, 2)
    .join(':')
    .replace(/-/g, '/')
    .replace(' ', ',')

const millisecond = (moment: string) => Date.parse(String(moment).replace(' ', 'T'))

/** The records that lasted so many seconds at least; "全部" is no limit, nor is there one for a record without readable times. */
export const lasting = (records: readonly SpeedRecord[], seconds: string): readonly SpeedRecord[] =>
  records.filter(({ fromTime, toTime }) => !(millisecond(toTime) - millisecond(fromTime) < Number(seconds) * 1000))
