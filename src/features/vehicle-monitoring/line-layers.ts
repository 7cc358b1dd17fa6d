import { showDialog } from 'vant'
import type { Id } from '@/clients/dispatch/records'
import { type LngLat, loadMapUI, type MapView, type PathLayer } from '@/clients/map'
import { inTurn, type MapStation } from './line-sources'
import { LINE_LOOK, positionOf, stationPoints, type VehicleLook } from './map-points'
import type { Monitor } from './monitors'

export interface LineLayers {
  /** Draws the ways and the stations of these lines in place of the earlier ones. */
  load(lines: readonly Id[]): void
  /** Shows and hides them as the switches now say. */
  update(): void
  end(): void
}

/** Positions of vehicles are more urgent, so lines wait this long. */
const LATER = 1000

export function lineLayers(map: MapView, { lines: source, dots }: Monitor, look: () => VehicleLook): LineLayers {
  let held: MapStation[] = []
  let loads = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let paths: PathLayer | undefined
  const stations = map.points({
    z: 111,
    mass: dots,
    topOnTap: true,
    onTap: (key, at) => map.info(at, held[Number(key)]?.info ?? []),
  })

  async function drawPaths(found: LngLat[][], isCurrent: () => boolean) {
    const service = await loadMapUI().catch(() => undefined)
    if (!service || !isCurrent()) return
    if (!service.canvas) return void showDialog({ message: '当前环境不支持 Canvas！' })
    const { switches, chosen } = look()
    paths ??= service.layer(map, LINE_LOOK)
    paths.show(switches.lines)
    paths.set(
      found.filter((points) => points.length).map((points) => ({ name: '轨迹0', points })),
      switches.lines,
    )
    const at = positionOf(chosen)
    if (at) map.moveTo(at)
  }

  function drawStations(found: MapStation[][]) {
    const { switches } = look()
    held = found.reduce((all, some) => all.concat(some), [])
    stations.show(switches.stations)
    stations.set(stationPoints(found, { dots, names: switches.stationNames }))
    if (!dots && !switches.lines) map.fitAll()
  }

  return {
    load(lines) {
      const mine = ++loads
      const isCurrent = () => mine === loads
      clearTimeout(timer)
      if (!lines.length) {
        paths?.set([])
        stations.set([])
        return
      }
      timer = setTimeout(() => {
        void inTurn(lines, source.path, isCurrent).then((found) => found && drawPaths(found, isCurrent))
        void inTurn(lines, source.stations, isCurrent).then((found) => found && drawStations(found))
      }, LATER)
    },
    update() {
      const { switches } = look()
      paths?.show(switches.lines)
      stations.show(switches.stations)
    },
    end() {
      loads++
      clearTimeout(timer)
    },
  }
}
