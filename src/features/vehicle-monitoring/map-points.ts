import type { LngLat, MapPoint } from '@/clients/map'
import chosenIcon from '@/look/drawings/bus-chosen.svg'
import movingIcon from '@/look/drawings/bus-moving.svg'
import offlineMovingIcon from '@/look/drawings/bus-offline-moving.svg'
import offlineStandingIcon from '@/look/drawings/bus-offline-standing.svg'
import standingIcon from '@/look/drawings/bus-standing.svg'
import type { MapSwitches } from './monitor-settings'
import { isOnline, type LiveVehicle } from './vehicle-state'

/** Nothing for a vehicle that was never located: its record holds no position, or 0, 0. */
export function positionOf(car?: LiveVehicle): LngLat | undefined {
  const [lng, lat] = [Number(car?.lng_abc), Number(car?.lat_abc)]
  return lng && lat ? [lng, lat] : undefined
}

export interface VehicleLook {
  /** The vehicle that the user came with. */
  chosen?: LiveVehicle
  /** The one tapped last. */
  tapped?: LiveVehicle
  switches: MapSwitches
  byPlate: boolean
}

export function vehiclePoints(vehicles: readonly LiveVehicle[], { chosen, tapped, switches, byPlate }: VehicleLook): MapPoint[] {
  const points: MapPoint[] = []
  if (switches.folded) return points
  for (const car of vehicles) {
    const at = positionOf(car)
    if (!at) continue
    const isChosen = chosen !== undefined && car.vehicle_code === chosen.vehicle_code
    const isTapped = car.id === tapped?.id
    // "0.0" is a vehicle that is about to start or stop: it keeps its arrow.
    const moves = String(car.speed) !== '0'
    const online = moves ? movingIcon : standingIcon
    const offline = moves ? offlineMovingIcon : offlineStandingIcon
    const size = isTapped ? 30 : 20
    const lines: string[] = []
    if (switches.number) lines.push(String((byPlate ? car.vehicle_code : car.self_code) ?? ''))
    if (switches.speed) lines.push(`速度:${car.speed ?? ''}`)
    points.push({
      key: String(car.id),
      at,
      icon: { src: isChosen ? chosenIcon : isOnline(car) ? online : offline, size: [size, size] },
      angle: isChosen || moves ? Number(car.angle) : 0,
      z: isTapped ? 203 : isChosen ? 202 : 201,
      label: lines.length ? { lines, stays: isChosen || isTapped } : undefined,
    })
  }
  return points
}
