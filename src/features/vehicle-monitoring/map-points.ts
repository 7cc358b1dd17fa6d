import type { MapPoint } from '@/clients/map'
import chosenIcon from '@/look/drawings/bus-chosen.svg'
import movingIcon from '@/look/drawings/bus-moving.svg'
import offlineMovingIcon from '@/look/drawings/bus-offline-moving.svg'
import offlineStandingIcon from '@/look/drawings/bus-offline-standing.svg'
import standingIcon from '@/look/drawings/bus-standing.svg'
import stopIcon from '@/look/drawings/stop.svg'
import firstStopIcon from '@/look/drawings/stop-first.svg'
import lastStopIcon from '@/look/drawings/stop-last.svg'
import type { MapStation } from './line-sources'
import type { MapSwitches } from './monitor-settings'
import type { LiveVehicle } from './vehicle-state'

export interface VehicleLook {
  /** Plate number of the vehicle that the user came with. */
  chosen?: string
  /** Id of the vehicle tapped last. */
  enlarged?: number
  switches: MapSwitches
  byPlate: boolean
}

const ICONS = { online: { moving: movingIcon, standing: standingIcon }, offline: { moving: offlineMovingIcon, standing: offlineStandingIcon } }

export function vehiclePoints(vehicles: readonly LiveVehicle[], { chosen, enlarged, switches, byPlate }: VehicleLook): MapPoint[] {
  if (switches.folded) return []
  return vehicles.map((vehicle) => {
    const { id, vehicle_code, self_code, online, speed, angle, lng_abc, lat_abc } = vehicle
    const isChosen = vehicle_code === chosen
    // "0.0" is a vehicle that has only just stopped: it keeps its arrow.
    const moves = String(speed) !== '0'
    const icon = ICONS[online === '1' ? 'online' : 'offline'][moves ? 'moving' : 'standing']
    const size = id === enlarged ? 30 : 20
    const lines = [...(switches.number ? [byPlate ? vehicle_code : self_code] : []), ...(switches.speed ? [`速度:${speed}`] : [])]
    return {
      key: `v${id}`,
      at: [Number(lng_abc), Number(lat_abc)],
      icon: { src: isChosen ? chosenIcon : icon, size: [size, size] },
      angle: isChosen || moves ? Number(angle) : 0,
      z: id === enlarged ? 203 : isChosen ? 202 : 201,
      ...(lines.length && { label: { lines } }),
    }
  })
}

/** A marker for each station, the first and the last of a line with signs of their own. */
export const stationPoints = (lines: readonly MapStation[][], names: boolean): MapPoint[] =>
  lines.flatMap((stations, line) =>
    stations.map(({ at, name }, i) => {
      const end = i === 0 ? firstStopIcon : i === stations.length - 1 ? lastStopIcon : undefined
      const size = end ? 25 : 10
      return {
        key: `${line}.${i}`,
        at,
        icon: { src: end ?? stopIcon, size: [size, size] },
        ...(names && { label: { lines: [name], offset: [-10, 10], small: true } }),
      }
    }),
  )
