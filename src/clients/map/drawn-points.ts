import { cornerOf, followTextSize, PointElement, sizeOfLabel } from './elements'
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
  /** Where it was put. */
  at: LngLat
  element: PointElement
  label?: LabelPlace
  drawing: D
}

const samePair = (a: Px | undefined, b: Px | undefined) => a?.[0] === b?.[0] && a?.[1] === b?.[1]
/** Whether a drawing can be changed into another: size and height are the map's own affair. */
const alike = (a: MapPoint, b: MapPoint) => a.z === b.z && samePair(a.icon.size, b.icon.size) && samePair(a.offset, b.offset)

const isOff = (a: Px | undefined, b: Px) => !a || Math.abs(a[0] - b[0]) > 0.5 || Math.abs(a[1] - b[1]) > 0.5

/** Keeps drawings in step with a layer's points: only those near the view exist, and only what changed is touched. */
class DrawnPoints<D> {
  readonly drawn = new Map<string, Drawn<D>>()

  constructor(private readonly pen: PointPen<D>) {}

  /** `place` gives pixels, and nothing for what isn't near the view. */
  update(points: readonly MapPoint[], place: (at: LngLat) => Px | undefined): void {
    const gone = new Set(this.drawn.keys())
    for (const point of points) {
      const spot = place(point.at)
      if (!spot) continue
      gone.delete(point.key)
      const old = this.drawn.get(point.key)
      if (old && alike(old.point, point)) {
        this.change(old, point)
        // With a whole city in the view hardly any vehicle moves by a pixel. The next zoom makes good for the rest.
        if (isOff(place(old.at), spot)) {
          old.at = point.at
          this.pen.move(old.drawing, point)
        }
      } else {
        if (old) this.pen.erase(old.drawing)
        const element = new PointElement(point)
        this.drawn.set(point.key, { point, at: point.at, element, drawing: this.pen.draw(point, element.box) })
      }
    }
    for (const key of gone) {
      const old = this.drawn.get(key)
      if (old) this.pen.erase(old.drawing)
      this.drawn.delete(key)
    }
  }

  private change(old: Drawn<D>, point: MapPoint): void {
    const before = old.point
    old.point = point
    old.element.change(point, before)
    if (old.label && before.label?.lines.join('\n') !== point.label?.lines.join('\n')) old.element.putLabel(point.label, old.label)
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

/** From this zoom level on every small label shows: there are few of them in the view. */
const CLOSE = 17

const isSame = (a?: LabelPlace, b?: LabelPlace) => a?.x === b?.x && a?.y === b?.y && a?.away === b?.away && a?.slide === b?.slide

/** The layers of points of one map. */
export class PointLayers {
  private readonly layers = new Set<() => readonly MapPoint[]>()
  private readonly elements = new Set<DrawnPoints<unknown>>()

  /** A map that isn't there yet, or no longer, has no window: then nothing is drawn. */
  constructor(private readonly view: () => MapWindow | undefined) {}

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
      const picture = this.picture()
      if (!picture) return
      const { place, size } = picture
      points.update(seen, (at) => {
        const spot = place(at)
        const [x, y] = spot
        return x > -MARGIN && y > -MARGIN && x < size[0] + MARGIN && y < size[1] + MARGIN ? spot : undefined
      })
      this.placeLabels(picture)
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
    const picture = this.picture()
    if (!picture) return undefined
    const { place, size, southWest, northEast } = picture
    const [room, [, y]] = [size[1] - covered, place(at)]
    if (y < room - AIR) return undefined
    const down = ((y - room / 2) / size[1]) * (northEast[1] - southWest[1])
    return [(southWest[0] + northEast[0]) / 2, (southWest[1] + northEast[1]) / 2 - down]
  }

  /** `place` gives pixels from the view's top left corner. Within a city the map is as good as flat. */
  private picture() {
    const view = this.view()
    if (!view) return undefined
    const { southWest, northEast, size } = view
    const [wide, high] = [northEast[0] - southWest[0], northEast[1] - southWest[1]]
    const place = ([lng, lat]: LngLat): Px => [((lng - southWest[0]) / wide) * size[0], ((northEast[1] - lat) / high) * size[1]]
    return { ...view, place }
  }

  /** What has to show chooses its label's place first, then what lies on top. */
  private placeLabels({ place, size, southWest, northEast }: MapWindow & { place: (at: LngLat) => Px }): void {
    const all: Drawn<unknown>[] = []
    for (const { drawn } of this.elements) all.push(...drawn.values())
    if (!all.some(({ point }) => point.label)) return
    followTextSize()
    const isClose = (360 * size[0]) / (northEast[0] - southWest[0]) > 256 * 2 ** (CLOSE - 0.01)
    const shows = ({ point: { label } }: Drawn<unknown>) => Boolean(label && (label.stays || (label.small && isClose)))
    all.sort((a, b) => Number(shows(b)) - Number(shows(a)) || (b.point.z ?? 0) - (a.point.z ?? 0))
    const places = placesOfLabels(
      all.map((one) => {
        const { point, label } = one
        const [[x, y], [left, top]] = [place(point.at), cornerOf(point)]
        return {
          corner: [x + left, y + top],
          icon: point.icon.size,
          turned: Boolean(point.angle),
          label: point.label && sizeOfLabel(point.label),
          place: label,
          room: shows(one) ? 'any' : point.label?.small ? 'beside' : undefined,
        }
      }),
      size,
    )
    for (const [i, one] of all.entries()) {
      if (isSame(one.label, places[i])) continue
      one.label = places[i]
      one.element.putLabel(one.point.label, one.label)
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
