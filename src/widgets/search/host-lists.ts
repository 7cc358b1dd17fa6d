import { shallowReactive } from 'vue'
import { readHost } from '@/clients/host'
import type { HostHandlers } from '@/clients/host/handlers'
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
  // Companies and lines stand among the vehicles.
  void readHost('native_getAllCar', []).then((cars) => void (lists.vehicles = listOf(cars).filter(isVehicle)))
  void readHost('native_getAllDriver', []).then((drivers) => void (lists.drivers = listOf(drivers)))
  void readHost('native_getAllLine', []).then((lines) => void (lists.lines = listOf(lines)))
  return lists
}
