import type { DispatchTripRecord } from '@/clients/dispatch/records'
import type { StatusRules } from './trip-status'

/** Where the lists of dispatchers and drivers, and those of the editions, differ. */
export interface TripListRules extends StatusRules {
  /** Which trips a chosen state stands for; without it the service narrows them, and the list opens with all. */
  fits?: (status: string, name: string) => boolean
  /** The service also hears that nothing is narrowed. */
  namesAll?: true
  /** Trips shown at a time, of those that have come. */
  size?: number
  /** Milliseconds for which the screen is covered at most. */
  atMost: number
  /** The card names the vehicle above its line. */
  byVehicle?: true
  statusOf: (trip: DispatchTripRecord) => string
}

const status = ({ Status }: DispatchTripRecord) => Status
const exception = ({ ExceptionStatus }: DispatchTripRecord) => ExceptionStatus

const onDevice = { entries: '全部 准时 早发 晚发 异常班次 误班 包车', atFirst: '其他', atMost: 3000 }
const driver = { ...onDevice, fits: (own: string, name: string) => own === name, statusOf: exception }

export const DISPATCHER: Record<'enterprise' | 'manager', TripListRules> = {
  enterprise: {
    entries: '全部 未完成 早发 晚发 已发 已完成',
    oneOnly: true,
    namesAll: true,
    size: 10,
    atMost: 10_000,
    byVehicle: true,
    statusOf: status,
  },
  manager: { ...onDevice, fits: (own, name) => own.includes(name), statusOf: status },
}

export const DRIVER: Record<'enterprise' | 'manager' | 'dispatch', TripListRules> = {
  enterprise: {
    entries: '全部 未完成 早发 晚发 异常班次 待发 已发 已完成',
    atMost: 3000,
    statusOf: (trip) => exception(trip) || status(trip),
  },
  manager: driver,
  dispatch: driver,
}
