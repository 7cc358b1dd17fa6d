import { markOf, pointElement, putLabel } from './elements'
import { type LabelPlace, placesOfLabels } from './label-places'
import type { LngLat, MapPoint, PointLayer, Px } from './port'

export interface PointPen<D> {
  /** Puts a point's element, with its icon and label, on the map. */
  draw(point: MapPoint, element: HTMLElement): D
  move(drawing: D, point: MapPoint): void
  erase(drawing: D): void
}

interface Drawn<D> {
  point: MapPoint
  look: string
  element: HTMLElement
  label?: LabelPlace
  drawing: D
}

/** Keeps drawings in step with a layer's points: only those near the view exist, and only what changed is touched. */
class DrawnPoints<D> {
  readonly drawn = new Map<string, Drawn<D>>()

  constructor(private readonly pen: PointPen<D>) {}

  update(points: readonly MapPoint[], isNear: (at: LngLat) => boolean): void {
    const gone = new Set(this.drawn.keys())
    for (const point of points) {
      const { key, at, ...rest } = point
      if (!isNear(at)) continue
      const look = JSON.stringify(rest)
      const old = this.drawn.get(key)
      gone.delete(key)
      if (old?.look !== look) {
        if (old) this.pen.erase(old.drawing)
        const element = pointElement(point)
        const label = point.label && old?.label
        if (label) putLabel(element, label)
        this.drawn.set(key, { point, look, element, label, drawing: this.pen.draw(point, element) })
      } else if (old.point.at[0] !== at[0] || old.point.at[1] !== at[1]) {
        this.pen.move(old.drawing, point)
        old.point = point
      }
    }
    for (const key of gone) {
      const old = this.drawn.get(key)
      if (old) this.pen.erase(old.drawing)
      this.drawn.delete(key)
    }
  }
}

/** What a map shows now, by its corners, and its size in pixels. */
export interface MapWindow {
  southWest: LngLat
  northEast: LngLat
  size: Px
}

/** Pixels around the view in which points are drawn too, so that a short move of the map shows no gaps. */
const MARGIN = 100
/** Pixels that a position keeps from what covers the map's foot. */
const AIR = 30

/** The layers of points of one map. */
export class PointLayers {
  private readonly layers = new Set<() => readonly MapPoint[]>()
  private readonly elements = new Set<DrawnPoints<unknown>>()
  /** Words grow with the screen, icons don't. */
  private readonly scale = Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / 37.5

  constructor(private readonly view: () => MapWindow) {}

  /** `draw` gets the points that are to be seen; `redraw` is for changes of the view, `end` runs when the layer is removed. */
  add(draw: (points: readonly MapPoint[]) => void, end = () => {}): { layer: PointLayer; redraw: () => void } {
    let points: readonly MapPoint[] = []
    let shown = true
    const seen = () => (shown ? points : [])
    const redraw = () => draw(seen())
    this.layers.add(seen)
    const layer: PointLayer = {
      set(all) {
        points = all
        redraw()
      },
      show(on) {
        shown = on
        redraw()
      },
      remove: () => {
        this.layers.delete(seen)
        draw([])
        end()
      },
    }
    return { layer, redraw }
  }

  /** A layer in which each point is an element of its own. */
  addElements<D>(pen: PointPen<D>, end = () => {}): { layer: PointLayer; redraw: () => void } {
    const points = new DrawnPoints(pen)
    this.elements.add(points)
    const draw = (seen: readonly MapPoint[]) => {
      const { place, size } = this.picture()
      points.update(seen, (at) => {
        const [x, y] = place(at)
        return x > -MARGIN && y > -MARGIN && x < size[0] + MARGIN && y < size[1] + MARGIN
      })
      this.placeLabels()
    }
    return this.add(draw, () => {
      this.elements.delete(points)
      end()
    })
  }

  /** Where everything stands that is to be seen. */
  positions = (): LngLat[][] => [...this.layers].map((seen) => seen().map(({ at }) => at))

  /** The centre that brings a position out from under what covers the map's foot; none when it shows. */
  centreToShow(at: LngLat, covered: number): LngLat | undefined {
    const { place, size, southWest, northEast } = this.picture()
    const [room, [, y]] = [size[1] - covered, place(at)]
    if (y < room - AIR) return undefined
    const down = ((y - room / 2) / size[1]) * (northEast[1] - southWest[1])
    return [(southWest[0] + northEast[0]) / 2, (southWest[1] + northEast[1]) / 2 - down]
  }

  /** `place` gives pixels from the view's top left corner. Within a city the map is as good as flat. */
  private picture() {
    const view = this.view()
    const { southWest, northEast, size } = view
    const [wide, high] = [northEast[0] - southWest[0], northEast[1] - southWest[1]]
    const place = ([lng, lat]: LngLat): Px => [((lng - southWest[0]) / wide) * size[0], ((northEast[1] - lat) / high) * size[1]]
    return { ...view, place }
  }

  /** What lies on top chooses its label's place first. */
  private placeLabels(): void {
    const { place, size } = this.picture()
    const all: Drawn<unknown>[] = []
    for (const { drawn } of this.elements) all.push(...drawn.values())
    all.sort((a, b) => (b.point.z ?? 0) - (a.point.z ?? 0))
    const places = placesOfLabels(
      all.map(({ point, label }) => ({ ...markOf(point, place(point.at), this.scale), place: label })),
      size,
    )
    for (const [i, one] of all.entries()) {
      if (one.label === places[i]) continue
      one.label = places[i]
      putLabel(one.element, one.label)
    }
  }
}

/** The corners of the box that holds all positions. */
export function boundsOf(groups: readonly (readonly LngLat[])[]): { southWest: LngLat; northEast: LngLat } | undefined {
  let [west, south, east, north] = [180, 90, -180, -90]
  for (const group of groups)
    for (const [lng, lat] of group) {
      west = Math.min(west, lng)
      east = Math.max(east, lng)
      south = Math.min(south, lat)
      north = Math.max(north, lat)
    }
  return west > east ? undefined : { southWest: [west, south], northEast: [east, north] }
}
