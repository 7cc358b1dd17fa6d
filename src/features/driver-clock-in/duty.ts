import type { DriverClockRecord } from '@/clients/dispatch/records'
import { readJson } from '@/clients/reply'

const KEY = 'nowDateItem'

/** Today's duty, for the screens that ask for another state of its vehicle. */
export const storedDuty = (): DriverClockRecord | undefined =>
  readJson<DriverClockRecord | undefined>(sessionStorage.getItem(KEY), undefined)

export function storeDuty(duty: DriverClockRecord | undefined): void {
  if (duty) sessionStorage.setItem(KEY, JSON.stringify(duty))
  else sessionStorage.removeItem(KEY)
}

/** Only then there is something to clock. */
export const isUnclocked = (duty: DriverClockRecord | undefined): duty is DriverClockRecord => String(duty?.i_kq_state) === '2'

/** In time or late: any other state is no clock-in. */
export const isClocked = (duty: DriverClockRecord): boolean => ['0', '1'].includes(String(duty.i_kq_state))

/** Every answer brings new records: duty and day tell which is which. */
export const isSameDuty = (one: DriverClockRecord, other: DriverClockRecord | undefined): boolean =>
  String(one.card_id) === String(other?.card_id) && one.date === other?.date

/** The time of day in "2024-05-07 08:30:00". */
export const timePart = (moment: string | undefined): string => String(moment ?? '').split(' ')[1] ?? ''

/** How near a driver has to be, in the service's words for the company. It says nothing about the check on the phone. */
export function distanceText(distance: number | string | undefined): string {
  const metres = Number.parseInt(String(distance), 10)
  if (Number.isNaN(metres)) return '范围内'
  return metres > 1000 ? `${(metres / 1000).toFixed(2)}公里内` : `${distance}米内`
}
