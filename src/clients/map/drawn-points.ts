import type { LngLat, MapPoint, PointLayer } from './port'

export interface PointPen<D> {
  draw(point: MapPoint): D
  move(drawing: D, point: MapPoint): void
  erase(drawing: D): void
}

/** Keeps drawings in step with a layer's points: only those near the view exist, and only what changed is touched. */
export class DrawnPoints<D> {
  private readonly drawn = new Map<string, { at: LngLat; look: string; drawing: D }>()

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
        this.drawn.set(key, { at, look, drawing: this.pen.draw(point) })
      } else if (old.at[0] !== at[0] || old.at[1] !== at[1]) {
        this.pen.move(old.drawing, point)
        old.at = at
      }
    }
    for (const key of gone) {
      const old = this.drawn.get(key)
      if (old) this.pen.erase(old.drawing)
      this.drawn.delete(key)
    }
  }
}

/** The layers of points of one map. */
export class PointLayers {
  private readonly layers = new Set<() => readonly MapPoint[]>()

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

  /** Where everything stands that is to be seen. */
  positions = (): LngLat[][] => [...this.layers].map((seen) => seen().map(({ at }) => at))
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
