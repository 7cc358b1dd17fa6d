import type { CarUseRecord, PoolCar } from '@/clients/erp/car-pool'
import type { Id } from '@/clients/erp/types'
import { readJson } from '@/clients/reply'
import { useSharedState } from '@/shell/shared-state'

function inHand<T extends { id: Id }>(text: unknown): T | undefined {
  const found = readJson<T | undefined>(text, undefined)
  return found?.id ? found : undefined
}

/** The car that the user has before them. The documents' filter lies in the same place; it has no id. */
export const carInHand = (): PoolCar | undefined => inHand(useSharedState().c_savedata)
export const takeCar = (car: PoolCar): void => void (useSharedState().c_savedata = JSON.stringify(car))

/** The same for one use of a car. */
export const recordInHand = (): CarUseRecord | undefined => inHand(useSharedState().c_Recorddata)
export const takeRecord = (record: CarUseRecord): void => void (useSharedState().c_Recorddata = JSON.stringify(record))

/** For a list that is opened over a form or a car: back from one of its entries, what lies below the list is in hand again. */
export function keepInHand(): void {
  const shared = useSharedState()
  const { c_savedata, c_Recorddata } = history.state?.inHand ?? shared
  Object.assign(shared, { c_savedata, c_Recorddata })
  history.replaceState({ ...history.state, inHand: { c_savedata, c_Recorddata } }, '')
}
