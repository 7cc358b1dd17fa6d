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
    const layer = paths ?? (await map.paths(LINE_LOOK))
    paths ??= layer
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
        void inTurn(lines, source.path, isCurrent, (found) => drawPaths(found, isCurrent))
        void inTurn(lines, source.stations, isCurrent, drawStations)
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

/** Asks for one line after the other, never for all at once, and draws them together. One that takes long is drawn when it comes. */
async function inTurn<T>(
  lines: readonly Id[],
  ask: (line: Id) => Promise<T[]>,
  isCurrent: () => boolean,
  draw: (found: T[][]) => unknown,
): Promise<void> {
  const found: T[][] = lines.map(() => [])
  let asked = 0
  const drawAll = () => asked === lines.length && isCurrent() && draw(found)
  for (const [at, line] of lines.entries()) {
    if (!isCurrent()) return
    const answer = ask(line).then((its) => {
      found[at] = its
      drawAll()
    })
    await within(5000, answer)
    asked++
  }
  drawAll()
}
