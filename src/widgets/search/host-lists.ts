import { shallowReactive } from 'vue'
import { readHost } from '@/clients/host'
import type { HostHandlers } from '@/clients/host/handlers'
import { untilItComes } from '@/shell/missing'
import { listOf } from '@/utils/list-of'
import { isVehicle } from '../tree/node-kind'

type Entry<Name extends 'native_getAllCar' | 'native_getAllDriver' | 'native_getAllLine'> = HostHandlers[Name]['answer'][number]

export interface HostLists {
  vehicles: readonly Entry<'native_getAllCar'>[]
  drivers: readonly Entry<'native_getAllDriver'>[]
  lines: readonly Entry<'native_getAllLine'>[]
}

/** The vehicles, drivers and lines that the phone app keeps, for `VehicleSearchList` with `types` 0, 1 and 2. Each is empty until it comes. */
export function useHostLists(): HostLists {
  const lists: HostLists = shallowReactive({ vehicles: [], drivers: [], lines: [] })
  function offer<Name extends keyof HostLists>(name: Name, read: () => Promise<HostLists[Name]>) {
    untilItComes(async () => {
      const entries = await read()
      // The first that come stay: by the next ones something may be chosen.
      if (!lists[name].length) lists[name] = entries
      return lists[name].length > 0
    })
  }
  // Companies and lines stand among the vehicles.
  offer('vehicles', async () => listOf(await readHost('native_getAllCar', [])).filter(isVehicle))
  offer('drivers', async () => listOf(await readHost('native_getAllDriver', [])))
  offer('lines', async () => listOf(await readHost('native_getAllLine', [])))
  return lists
}
