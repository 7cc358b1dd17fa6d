/*
 * Draws a map that can be dragged and zoomed, using the Web Mercator projection. `centre`, `zoom`
 * and `size` are the whole state of the view, and pixel places are worked out from them. Gestures,
 * buttons and `fit` all end in `moveTo`, which sets the state, calls `draw` and then tells the
 * zoom listeners. `draw` shifts the ground and runs the callbacks from `onDraw`, by which paths,
 * points and controls follow. Those must ask `place` again each time, as earlier pixels no longer
 * hold.
 */
import { boundsOf } from '../../src/clients/map/drawn-points.ts'
import type { LngLat, MapOptions, Px } from '../../src/clients/map/port.ts'

/** An element of the drawing with its attributes. */
export function shape<K extends keyof SVGElementTagNameMap>(
  name: K,
  attributes: Record<string, string | number | undefined>,
): SVGElementTagNameMap[K] {
  // The namespace is needed: elements from plain `createElement` would be HTML and not be drawn in
  // the SVG.
  const element = document.createElementNS('http://www.w3.org/2000/svg', name)
  // Undefined values are left out, so callers can pass optional attributes straight through.
  for (const [key, value] of Object.entries(attributes)) if (value !== undefined) element.setAttribute(key, String(value))
  return element
}

/**
 * Side of the whole world in pixels at zoom 0; it doubles with each level.
 */
const TILE = 256
const [FARTHEST, NEAREST] = [3, 18]
/** Pixels that a finger may slip while it taps. */
const SLIP = 8
const limited = (zoom: number) => Math.min(Math.max(zoom, FARTHEST), NEAREST)

/** Place on the world's map at a zoom level, in pixels. */
function toPixels([lng, lat]: LngLat, zoom: number): Px {
  // Pixels count from the north-west, so y grows southwards. Position 0, 0 lies at 128, 128 for
  // zoom 0 and at 256, 256 for zoom 1.
  const angle = (lat * Math.PI) / 180
  const world = TILE * 2 ** zoom
  return [(world * (lng + 180)) / 360, (world * (1 - Math.log(Math.tan(angle) + 1 / Math.cos(angle)) / Math.PI)) / 2]
}

/**
 * Inverse of `toPixels`, correct only with the zoom at which the pixels were taken.
 */
function toPosition([x, y]: Px, zoom: number): LngLat {
  const world = TILE * 2 ** zoom
  return [(360 * x) / world - 180, (360 / Math.PI) * Math.atan(Math.exp(Math.PI * (1 - (2 * y) / world))) - 90]
}

/** Streets that move with the map, so that one sees it move. */
const STREETS = `<rect width="256" height="256" fill="#eef1f4"/><path fill="#dcecd9" d="M150 40h60v50h-60z"/>
  <g fill="none" stroke="#fff"><path stroke-width="9" d="M0 24h256M40 0v256"/><path stroke-width="4" d="M0 128h256M130 0v256M196 24v104M84 128v152M84 0v24M40 76h90"/></g>`

/** A map in one SVG: a ground, paths, and above them whatever is HTML. */
export class SvgMap {
  /**
   * `touch-action:none` keeps the browser from scrolling or zooming the page with the touches that
   * move the map.
   */
  readonly svg = shape('svg', { style: 'display:block;width:100%;height:100%;touch-action:none;user-select:none' })
  readonly paths = shape('g', {})
  /** Markers and windows: they stand by their `z-index`, whatever layer they belong to. */
  readonly above = document.createElement('div')
  size: Px
  private readonly redraws = new Set<() => void>()
  private readonly zooms: ((zoom: number) => void)[] = []
  /**
   * The random id keeps several maps on one page apart, as the fill refers to the pattern by id.
   */
  private readonly ground = shape('pattern', { id: `streets-${Math.random()}`, width: TILE, height: TILE, patternUnits: 'userSpaceOnUse' })

  constructor(
    element: HTMLElement,
    public centre: LngLat = [0, 0],
    public zoom = 13,
  ) {
    // An element without a layout measures 0, so a size of 375 by 600 is assumed.
    this.size = [element.clientWidth || 375, element.clientHeight || 600]
    this.ground.innerHTML = STREETS
    // The sheet covers the whole map and must let taps through to the paths; `above` takes them
    // again for its own children.
    const sheet = shape('foreignObject', { width: '100%', height: '100%', style: 'pointer-events:none' })
    this.above.style.cssText = 'position:relative;pointer-events:auto;width:0;height:0'
    sheet.append(this.above)
    // The order is that of painting: ground, paths, then HTML on top.
    this.svg.append(this.ground, shape('rect', { width: '100%', height: '100%', fill: `url(#${this.ground.id})` }), this.paths, sheet)
    element.append(this.svg)
    this.letMove()
    this.draw()
  }

  /** Runs at every change of the view. */
  onDraw(run: () => void): () => void {
    this.redraws.add(run)
    // The caller has to keep this function, as it is the way to end the callbacks.
    return () => this.redraws.delete(run)
  }
  /**
   * An arrow function in a field, so it can be handed on without its map, as the view does.
   */
  readonly onZoom = (run: (zoom: number) => void): void => void this.zooms.push(run)

  /** A part of the drawing above all parts with a lower `z`. */
  addGroup(z: number): SVGGElement {
    const group = shape('g', { 'data-z': z })
    // Goes before the first group with a higher `z`, which keeps the children sorted. Among equals
    // the newer one lies on top; with none higher it is appended.
    const higher = [...this.paths.children].find((other) => Number((other as SVGElement).dataset.z) > z)
    this.paths.insertBefore(group, higher ?? null)
    return group
  }

  /** Where a position stands in the picture. */
  place(at: LngLat): Px {
    const [[x, y], [left, top]] = [toPixels(at, this.zoom), this.corner()]
    return [x - left, y - top]
  }

  /**
   * As y grows downwards, the south-west corner is at the top plus the height.
   */
  readonly window = () => {
    const [[left, top], [width, height]] = [this.corner(), this.size]
    return {
      southWest: toPosition([left, top + height], this.zoom),
      northEast: toPosition([left + width, top], this.zoom),
      size: this.size,
    }
  }

  moveTo(centre: LngLat, zoom = this.zoom): void {
    const before = this.zoom
    this.centre = centre
    this.zoom = limited(zoom)
    this.draw()
    // Listeners run after drawing and only on a real change: zooming in at level 18 stays at 18
    // and tells nobody.
    if (this.zoom !== before) for (const run of this.zooms) run(this.zoom)
  }

  /** Moves the view so that all positions show, with some air around them. */
  fit(groups: readonly (readonly LngLat[])[]): void {
    const bounds = boundsOf(groups)
    if (!bounds) return
    // Measured at zoom 0, so that the ratio of room to extent is directly a power of two.
    const [[west, south], [east, north]] = [toPixels(bounds.southWest, 0), toPixels(bounds.northEast, 0)]
    // Leaves 30 pixels on each side. A single position has no extent; the tiny divisor avoids 0
    // and `moveTo` then limits the zoom to the nearest level.
    const room = Math.min((this.size[0] - 60) / (east - west || 1e-9), (this.size[1] - 60) / (south - north || 1e-9))
    // Rounds down so that everything fits: 315 pixels of room for 1.5 at zoom 0 is 210, whose
    // logarithm of 7.7 gives level 7. The middle is taken in pixels, because the projection
    // stretches latitudes unevenly.
    this.moveTo(toPosition([(west + east) / 2, (north + south) / 2], 0), Math.floor(Math.log2(room)))
  }

  draw(): void {
    const [left, top] = this.corner()
    // Only the fraction of the zoom scales the pattern: at 13.5 a tile is about 362 pixels wide,
    // at 14 it is 256 again.
    const [larger, tile] = [2 ** (this.zoom % 1), TILE * 2 ** (this.zoom % 1)]
    // The pattern repeats, so the remainder within one tile is shift enough.
    this.ground.setAttribute('patternTransform', `translate(${-left % tile} ${-top % tile}) scale(${larger})`)
    this.svg.dataset.centre = this.centre.map((degrees) => degrees.toFixed(6)).join()
    this.svg.dataset.zoom = String(this.zoom)
    for (const run of this.redraws) run()
  }

  /**
   * Upper left corner of the view in pixels of the world.
   */
  private corner(): Px {
    const [x, y] = toPixels(this.centre, this.zoom)
    return [x - this.size[0] / 2, y - this.size[1] / 2]
  }

  /** Drag to move; pinch, turn the wheel or tap twice to zoom. */
  private letMove(): void {
    const fingers = new Map<number, Px>()
    let dragged = false
    /** The middle of the fingers and how far they are apart. */
    const grip = () => {
      // With one finger both ends are the same, so `apart` is 0 and no zoom follows.
      const [a = [0, 0], b = a] = [...fingers.values()]
      return { middle: [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2] as const, apart: Math.hypot(a[0] - b[0], a[1] - b[1]) }
    }
    const placeOf = (event: PointerEvent): Px => {
      const { left, top } = this.svg.getBoundingClientRect()
      return [event.clientX - left, event.clientY - top]
    }
    /** Pixels from the middle of the view. */
    const off = ([x, y]: Px): Px => [x - this.size[0] / 2, y - this.size[1] / 2]
    const move = (event: PointerEvent) => {
      const [before, from] = [grip(), fingers.get(event.pointerId)]
      const to = placeOf(event)
      // Before a drag begins the finger's stored place stays where it went down, so small steps
      // add up: two of 5 pixels pass the limit of 8. A third finger has no entry and is ignored.
      if (!from || (!dragged && Math.hypot(to[0] - from[0], to[1] - from[1]) <= SLIP)) return
      dragged = true
      fingers.set(event.pointerId, to)
      const now = grip()
      // Fingers twice as far apart add one level; from 100 to 200 pixels is log2(2) = 1.
      const zoom = limited(this.zoom + (before.apart && now.apart ? Math.log2(now.apart / before.apart) : 0))
      // What lies between the fingers stays between them.
      const [[x, y], [right, down]] = [toPixels(this.centre, this.zoom), off(before.middle)]
      // The position under the old middle, in pixels of the new zoom. Taking off the new middle's
      // offset gives the centre that keeps it under the fingers.
      const [heldX, heldY] = toPixels(toPosition([x + right, y + down], this.zoom), zoom)
      const [nowRight, nowDown] = off(now.middle)
      this.moveTo(toPosition([heldX - nowRight, heldY - nowDown], zoom), zoom)
    }
    // `dragged` is left as it is, because the click that follows the lifting still needs it.
    const lift = ({ pointerId }: PointerEvent) => {
      fingers.delete(pointerId)
      if (fingers.size) return
      removeEventListener('pointermove', move)
      removeEventListener('pointerup', lift)
      removeEventListener('pointercancel', lift)
    }
    this.svg.addEventListener('pointerdown', (event) => {
      if (!fingers.size) dragged = false
      if (fingers.size < 2) fingers.set(event.pointerId, placeOf(event))
      // Listens on the window, so that a drag goes on outside the map. Adding the same listener
      // for a second finger has no effect.
      addEventListener('pointermove', move)
      addEventListener('pointerup', lift)
      addEventListener('pointercancel', lift)
    })
    // What was dragged wasn't tapped.
    this.svg.addEventListener('click', (event) => dragged && event.stopPropagation(), true)
    this.svg.addEventListener('wheel', (event) => this.moveTo(this.centre, this.zoom - Math.sign(event.deltaY)), { passive: true })
    this.svg.addEventListener('dblclick', () => this.moveTo(this.centre, this.zoom + 1))
  }
}

export function addControls(map: SvgMap, { scale, toolBar, resizes }: MapOptions): void {
  if (scale) {
    const bar = shape('path', { fill: 'none', stroke: '#16202c', 'stroke-width': 1.5 })
    const text = shape('text', { y: 11, 'font-size': 12 })
    const [x, y] = scale.offset ?? [10, 10]
    const corner = shape('g', {})
    corner.append(bar, text)
    map.svg.append(corner)
    const draw = () => {
      // Metres per pixel: about 156,543 on the equator at zoom 0, halved by each level and smaller
      // towards the poles.
      const pixel = (156_543 * Math.cos((map.centre[1] * Math.PI) / 180)) / 2 ** map.zoom
      const steps = [10, 20, 50].flatMap((step) => [step, step * 10, step * 100, step * 1000, step * 10_000]).sort((a, b) => a - b)
      // The first round length wider than 50 pixels. On the equator at zoom 13 a pixel is 19.1
      // metres, so 1000 metres are chosen and the bar is 52 pixels long.
      const metres = steps.find((step) => step / pixel > 50) ?? 500_000
      const length = Math.round(metres / pixel)
      bar.setAttribute('d', `M0 4v7h${length}v-7`)
      text.setAttribute('x', String(length + 6))
      text.textContent = metres < 1000 ? `${metres}米` : `${metres / 1000}公里`
      const [right, bottom] = [scale.corner[0] === 'R', scale.corner[1] === 'B']
      // On the right, the bar's length and 50 pixels for its text are taken off as well.
      corner.setAttribute('transform', `translate(${right ? map.size[0] - x - length - 50 : x} ${bottom ? map.size[1] - y - 12 : y})`)
    }
    map.onDraw(draw)
    // The map drew itself before this callback was registered, so the first time is done by hand.
    draw()
  }
  if (toolBar)
    for (const [i, sign] of ['+', '−'].entries()) {
      const button = shape('text', { x: 16, y: 40 + 44 * i, 'font-size': 32, role: 'button' })
      button.textContent = sign
      button.addEventListener('click', () => map.moveTo(map.centre, map.zoom + (i ? -1 : 1)))
      // Two quick taps on a button would otherwise also count as a double tap on the map and zoom
      // in once more.
      button.addEventListener('dblclick', (event) => event.stopPropagation())
      map.svg.append(button)
    }
  if (resizes)
    new ResizeObserver(([entry]) => {
      if (!entry) return
      // The size must be set before drawing, since the corner is worked out from it; the centre
      // stays.
      map.size = [entry.contentRect.width, entry.contentRect.height]
      map.draw()
    }).observe(map.svg)
}
