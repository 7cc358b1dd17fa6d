import type { Id } from '@/clients/dispatch/records'
import type { LngLat, MapPoint, PathLayer } from '@/clients/map'
import stopIcon from '@/look/drawings/stop.svg'
import { within } from '@/shell/latest'
import { LINE_LOOK, type MapStation, type ScreenMap, stopPoints } from '@/widgets/map'
import { positionOf, type VehicleLook } from './map-points'
import type { Monitor } from './monitors'

export interface LineLayers {
  /** Draws the ways and the stations of these lines in place of the earlier ones. */
  load(lines: readonly Id[]): void
  /** Shows and hides them as the switches now say. */
  update(): void
  end(): void
}

/** Where stations have no looks of their own. */
const DOT = { src: stopIcon, size: [11, 11] } as const
/** Positions of vehicles are more urgent, so lines wait this long. */
const LATER = 1000

export function lineLayers(map: ScreenMap, { lines: source, dots }: Monitor, look: () => VehicleLook): LineLayers {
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
    paths ??= await map.paths(LINE_LOOK)
    if (!paths || !isCurrent()) return
    const { switches, chosen } = look()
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
    const points: MapPoint[] = []
    held = []
    for (const line of found) {
      const from = held.length
      held = held.concat(line)
      if (dots) for (const [i, { at }] of line.entries()) points.push({ key: String(from + i), at, icon: DOT })
      else points.push(...stopPoints(switches.stationNames ? line : line.map(({ at }) => ({ at })), { size: 10, from }))
    }
    stations.show(switches.stations)
    stations.set(points)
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

/** Asks for one line after the other, never for all at once; nothing when `isCurrent` turns false on the way. */
async function inTurn<T>(lines: readonly Id[], ask: (line: Id) => Promise<T[]>, isCurrent: () => boolean): Promise<T[][] | undefined> {
  const answers: T[][] = []
  for (const line of lines) {
    if (!isCurrent()) return undefined
    // One without an answer doesn't keep the others from being drawn.
    answers.push((await within(5000, ask(line))) ?? [])
  }
  return isCurrent() ? answers : undefined
}
