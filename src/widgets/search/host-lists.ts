import { shallowReactive } from 'vue'
import { readHost } from '@/clients/host'
import type { HostHandlers } from '@/clients/host/handlers'
import { within } from '@/shell/latest'
import { untilItComes } from '@/shell/missing'
import { listOf } from '@/utils/list-of'
import { isVehicle } from '../tree/node-kind'

type Entry<Name extends 'native_getAllCar' | 'native_getAllDriver' | 'native_getAllLine'> = HostHandlers[Name]['answer'][number]

export interface HostLists {
  vehicles: readonly Entry<'native_getAllCar'>[]
  drivers: readonly Entry<'native_getAllDriver'>[]
  lines: readonly Entry<'native_getAllLine'>[]
}

/** Asks again while nothing has come. */
function untilListed<T>(read: () => Promise<readonly T[]>, take: (entries: readonly T[]) => void): void {
  let isHere = false
  async function ask() {
    const entries = listOf(await read())
    // The first that comes stays: by the next one something may be chosen.
    if (!isHere && entries.length) take(entries)
    isHere ||= entries.length > 0
    return isHere
  }
  untilItComes(async () => (await within(10_000, ask())) ?? '')
}

/** The vehicles, drivers and lines that the phone app keeps, for `VehicleSearchList` with `types` 0, 1 and 2. Each is empty until it comes. */
export function useHostLists(): HostLists {
  const lists: HostLists = shallowReactive({ vehicles: [], drivers: [], lines: [] })
  // Companies and lines stand among the vehicles.
  untilListed(
    () => readHost('native_getAllCar', []),
    (cars) => void (lists.vehicles = cars.filter(isVehicle)),
  )
  untilListed(
    () => readHost('native_getAllDriver', []),
    (drivers) => void (lists.drivers = drivers),
  )
  untilListed(
    () => readHost('native_getAllLine', []),
    (lines) => void (lists.lines = lines),
  )
  return lists
}
