/** All positions here are map coordinates: see `toMapCoordinates`. */
export type LngLat = readonly [lng: number, lat: number]
/** Pixels, to the right and down. */
export type Px = readonly [x: number, y: number]

export interface MapPoint {
  /** Names the point within its layer, from one `set` to the next. */
  key: string
  at: LngLat
  /** `picture` is the size of the drawing when its box is larger. */
  icon: { src: string; size: Px; picture?: Px }
  /** The icon's top left corner, seen from the position; none: the icon's middle stands there. */
  offset?: Px
  /** Degrees by which the icon turns to the right; its label stays upright. */
  angle?: number
  z?: number
  title?: string
  /** Plain text, beside the icon or a little off. Where there is no room it stays away, the small ones first, unless it `stays`. */
  label?: { lines: readonly string[]; small?: boolean; stays?: boolean }
}

export interface PointLayer {
  /** Takes the place of all points; only what changed is drawn anew. */
  set(points: readonly MapPoint[]): void
  show(on: boolean): void
  remove(): void
}

export interface PointLayerOptions {
  z?: number
  /** Thousands of equal dots that cost one overlay: icons without labels. */
  mass?: boolean
  topOnTap?: boolean
  onTap?: (key: string, at: LngLat) => void
}

export interface Ring {
  radius: number
  fill?: string
  line?: string
  width?: number
}

export interface PathLook {
  z: number
  width: number
  color?: string
  border?: { width: number; color: string }
  arrows?: boolean
  point?: Ring
  start?: Ring
  end?: Ring
  /** Shorter paths show all their points, others only as many as there is room for. */
  allPointsBelow?: number
  /** What runs along the first path; `trail` draws a line behind it. */
  traveller?: { src: string; size: Px; trail?: boolean }
}

export interface PathLayer {
  /** Takes the place of all paths; `fit` moves the view so that they fill it. */
  set(paths: readonly { name: string; points: readonly LngLat[] }[], fit?: boolean): void
  /** Puts the traveller between a point and the next one; `part` of the way is 0 to 1. */
  travel(index: number, part: number): void
  show(on: boolean): void
  remove(): void
}

export interface MapView {
  /** Without `zoom` the view keeps its own. */
  moveTo(at: LngLat, zoom?: number): void
  /** Moves the view if a position is hidden under what covers the map's foot, so many pixels high. */
  bringOut(at: LngLat, covered: number): void
  /** Makes the points of all layers fill the view. */
  fitAll(): void
  points(options?: PointLayerOptions): PointLayer
  /** A window with lines of plain text; the last one closes. */
  info(at: LngLat, lines: readonly string[]): void
  closeInfo(): void
  onZoom(run: (zoom: number) => void): void
  destroy(): void
}

export interface MapOptions {
  centre?: LngLat
  zoom?: number
  toolBar?: boolean
  /** Whether the map follows its element's size. */
  resizes?: boolean
  scale?: { corner: 'LT' | 'RT' | 'LB'; offset?: Px }
}

/** Parts of a street address. */
export interface AddressParts {
  city: string
  district: string
  township: string
  street: string
  streetNumber: string
}

export interface MapService {
  open(element: HTMLElement, options?: MapOptions): MapView
  metres(a: LngLat, b: LngLat): number
  /** Nothing when the service doesn't know or doesn't answer. */
  addressOf(at: LngLat): Promise<AddressParts | undefined>
}

/** Draws paths, where the web view can. */
export interface PathService {
  canvas: boolean
  layer(view: MapView, look: PathLook): PathLayer
}

/** What an adapter exports. Both reject when the service can't be loaded. */
export interface MapAdapter {
  loadMap(): Promise<MapService>
  loadMapUI(): Promise<PathService>
}
