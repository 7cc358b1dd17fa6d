import { expect, test } from 'vitest'
import type { VehicleLiveRecord } from '@/clients/dispatch/records'
import { describeVehicle, type VehicleWords } from './vehicle-state'

const NOON = '2024-04-10 12:00:00'

test.each<[what: string, record: Partial<VehicleLiveRecord>, words: VehicleWords, now?: string]>([
  ['a vehicle of which nothing is known', { speed: '', VideoId: '', VideoOnTime: '', online: '', gps_time: '' }, {}],
  ['standing', { speed: '0.0' }, { drivingState: '停车中' }],
  ['driving', { speed: '12.5' }, { drivingState: '行驶中' }],
  ['no video device', { VideoId: '0' }, { videoState: '未安装' }],
  ['a video device', { VideoId: '10' }, { videoState: '已安装' }],
  ['video seen 300 s ago', { VideoOnTime: '2024/04/10 11:55:00' }, { videoOntimeSituation: '监控在线' }],
  ['video seen 301 s ago', { VideoOnTime: '2024/04/10 11:54:59' }, { videoOntimeSituation: '监控离线' }],
  ['a video clock that is ahead', { VideoOnTime: '2024/04/10 12:30:00' }, { videoOntimeSituation: '监控在线' }],
  ['an unreadable time', { VideoOnTime: '2024/04/10', online: '0', gps_time: '?' }, { carOnLine: '离线' }],
  [
    'numbers in place of texts',
    { speed: 0, VideoId: 0, online: 1 } as never,
    { drivingState: '停车中', videoState: '未安装', carOnLine: '在线' },
  ],
  ['in service', { VehicleState: 0 }, { VehicleSituation: '运营' }],
  ['a state without a name', { VehicleState: 10 }, { VehicleSituation: ' ' }],
  ['an unknown state', { VehicleState: 16 }, {}],
  ['online, whatever its last position', { online: '1', gps_time: '2024-01-01 00:00:00' }, { carOnLine: '在线' }],
  ['offline for less than a day', { online: '0', gps_time: '2024-04-09 12:00:01' }, { carOnLine: '离线', carOutLineTime: '离线1天内' }],
  ['offline for a day', { online: '0', gps_time: '2024-04-09 12:00:00' }, { carOnLine: '离线', carOutLineTime: '离线1-3天内' }],
  ['offline for three days', { online: '0', gps_time: '2024-04-07 12:00:00' }, { carOnLine: '离线', carOutLineTime: '离线1-3天内' }],
  ['a second longer', { online: '0', gps_time: '2024-04-07 11:59:59' }, { carOnLine: '离线', carOutLineTime: '离线3天以上' }],
  // All months count 30 days.
  [
    'over the end of a long month',
    { online: '0', gps_time: '2024-03-31 12:00:00' },
    { carOnLine: '离线', carOutLineTime: '离线1天内' },
    '2024-04-01 12:00:00',
  ],
  [
    'over the end of a year',
    { online: '0', gps_time: '2024-12-31 23:59:59' },
    { carOnLine: '离线', carOutLineTime: '离线3天以上' },
    '2025-01-01 00:00:00',
  ],
])('%s', (_, record, words, now = NOON) => {
  expect(describeVehicle(record as VehicleLiveRecord, new Date(now.replace(' ', 'T')))).toEqual(words)
})
