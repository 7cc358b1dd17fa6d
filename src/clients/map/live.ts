import { once } from '@/utils/once'
import { loadScript } from '../load-script'
import { runtimeConfig } from '../runtime-config'
import { boundsOf, PointLayers } from './drawn-points'
import { cornerOf, linesElement } from './elements'
import type {
  AddressParts,
  LngLat,
  MapOptions,
  MapPoint,
  MapService,
  MapView,
  PathLayer,
  PathLook,
  PathService,
  PointLayer,
  PointLayerOptions,
  Px,
  Ring,
} from './port'

/** What we use of the map service, as its public documentation describes it. */
interface Platform {
  Map: new (element: HTMLElement, options: object) => PlatformMap
  Marker: new (options: object) => Marker
  MassMarks: new (data: object[], options: object) => MassMarks
  InfoWindow: new (options: object) => { open(map: PlatformMap, at: LngLat): void }
  Scale: new (options: object) => object
  ToolBar: new () => object
  Pixel: new (x: number, y: number) => object
  Size: new (width: number, height: number) => object
  LngLat: new (lng: number, lat: number) => Position
  Bounds: new (southWest: Position, northEast: Position) => object
  Geocoder: new (options: { city: string }) => { getAddress(at: LngLat, done: (status: string, result: Geocoded) => void): void }
  GeometryUtil: { distance(a: LngLat, b: LngLat): number }
}
interface Position {
  getLng(): number
  getLat(): number
}
interface PlatformMap {
  getZoom(): number
  /** None before the map is complete. */
  getBounds(): { getSouthWest(): Position; getNorthEast(): Position } | undefined
  setCenter(at: LngLat): void
  setZoomAndCenter(zoom: number, at: LngLat): void
  setBounds(bounds: object): void
  addControl(control: object): void
  clearInfoWindow(): void
  destroy(): void
  on(event: string, run: () => void): void
  off(event: string, run: () => void): void
}
interface Marker {
  setMap(map: PlatformMap | null): void
  setPosition(at: LngLat): void
  on(event: 'click', run: (event: { lnglat: Position }) => void): void
}
interface MassMarks {
  setMap(map: PlatformMap | null): void
  on(event: 'click', run: (event: { data: { point: MapPoint } }) => void): void
}
/** Only with the status 'complete'. */
interface Geocoded {
  info: string
  regeocode?: { addressComponent: AddressParts }
}

/** The service's second library, which draws paths on a canvas. */
interface PathPlatform {
  load(modules: string[], done: (simplifier: PathSimplifierClass) => void): void
}
interface PathSimplifierClass {
  new (options: object): PathSimplifier
  supportCanvas: boolean
  Render: { Canvas: { getImageContent(src: string, loaded: () => void, failed: () => void): object } }
}
interface PathSimplifier {
  setData(paths: object[]): void
  setFitView(index: number): void
  createPathNavigator(index: number, options: object): { moveToPoint(index: number, tail: number): void; destroy(): void }
  renderLater(): void
  show(): void
  hide(): void
}

declare global {
  interface Window {
    AMap?: Platform
    AMapUI?: PathPlatform
    initAMap?: () => void
    initAMapUI?: () => void
  }
}

const platform = once(async () => {
  if (!window.AMap) {
    const ready = new Promise<void>((resolve) => void (window.initAMap = resolve))
    const plugins = 'AMap.ToolBar,AMap.Scale,AMap.Geocoder'
    const key = encodeURIComponent(runtimeConfig.mapKey)
    await loadScript(`https://webapi.amap.com/maps?v=1.4.12&key=${key}&plugin=${plugins}&callback=initAMap`)
    await ready
  }
  return window.AMap as Platform
})

const pathPlatform = once(async () => {
  await platform() // The library stands on it, and a screen may ask for both at once.
  if (!window.AMapUI) {
    await loadScript('https://webapi.amap.com/ui/1.0/main-async.js')
    window.initAMapUI?.()
  }
  const library = window.AMapUI as PathPlatform
  return new Promise<PathSimplifierClass>((resolve) => library.load(['ui/misc/PathSimplifier'], resolve))
})

/** Milliseconds after which no address is expected any more. */
const PATIENCE = 10_000

const maps = new WeakMap<MapView, PlatformMap>()

export async function loadMap(): Promise<MapService> {
  const api = await platform()
  return {
    open: (element, options = {}) => openView(api, element, options),
    metres: (a, b) => api.GeometryUtil.distance(a, b),
    addressOf: (at) =>
      new Promise<AddressParts | undefined>((resolve) => {
        setTimeout(resolve, PATIENCE)
        new api.Geocoder({ city: runtimeConfig.city }).getAddress(at, (status, result) =>
          resolve(status === 'complete' && result.info === 'OK' ? result.regeocode?.addressComponent : undefined),
        )
      }).catch(() => undefined),
  }
}

const pair = (at: Position): LngLat => [at.getLng(), at.getLat()]

function openView(api: Platform, element: HTMLElement, { centre, zoom, toolBar, resizes = false, scale }: MapOptions): MapView {
  const map = new api.Map(element, { resizeEnable: resizes, ...(centre && { center: centre }), ...(zoom && { zoom }) })
  const pixel = ([x, y]: Px) => new api.Pixel(x, y)
  if (scale) map.addControl(new api.Scale({ position: scale.corner, offset: pixel(scale.offset ?? [10, 10]) }))
  if (toolBar) map.addControl(new api.ToolBar())

  let gone = false
  let size: Px = [0, 0]
  const layers = new PointLayers(() => {
    const bounds = gone ? undefined : map.getBounds()
    // Behind another screen the element has none, and all points would count as near the view.
    if (element.clientWidth) size = [element.clientWidth, element.clientHeight]
    return (
      bounds && {
        southWest: pair(bounds.getSouthWest()),
        northEast: pair(bounds.getNorthEast()),
        size,
      }
    )
  })

  function markers({ z = 100, topOnTap = false, onTap }: PointLayerOptions): PointLayer {
    const events = ['complete', 'moveend', 'zoomend', 'resize']
    const { layer, redraw } = layers.addElements<Marker>(
      {
        draw(point, content) {
          const marker = new api.Marker({
            position: point.at,
            content,
            offset: pixel(cornerOf(point)),
            zIndex: point.z ?? z,
            topWhenClick: topOnTap,
          })
          marker.on('click', ({ lnglat }) => onTap?.(point.key, pair(lnglat)))
          marker.setMap(map)
          return marker
        },
        move: (marker, { at }) => marker.setPosition(at),
        erase: (marker) => marker.setMap(null),
      },
      () => {
        for (const event of events) map.off(event, redraw)
      },
    )
    for (const event of events) map.on(event, redraw)
    return layer
  }

  function massMarks({ z = 100, onTap }: PointLayerOptions): PointLayer {
    let marks: MassMarks | undefined
    const draw = (points: readonly MapPoint[]) => {
      marks?.setMap(null)
      marks = undefined
      const [first] = points
      if (!first) return
      const [x, y] = cornerOf(first)
      const style = { url: first.icon.src, anchor: pixel([-x, -y]), size: new api.Size(...first.icon.size) }
      const data = points.map((point) => ({ lnglat: point.at, point }))
      marks = new api.MassMarks(data, { style, zIndex: z, opacity: 1, cursor: 'pointer' })
      marks.on('click', ({ data: { point } }) => onTap?.(point.key, point.at))
      marks.setMap(map)
    }
    return layers.add(draw).layer
  }

  const view: MapView = {
    moveTo: (at, to) => (to === undefined ? map.setCenter(at) : map.setZoomAndCenter(to, at)),
    bringOut(at, covered) {
      const centre = layers.centreToShow(at, covered)
      if (centre) map.setCenter(centre)
    },
    fitAll() {
      const bounds = boundsOf(layers.positions())
      if (bounds) map.setBounds(new api.Bounds(new api.LngLat(...bounds.southWest), new api.LngLat(...bounds.northEast)))
    },
    points: (options = {}) => (options.mass ? massMarks(options) : markers(options)),
    info: (at, lines) => new api.InfoWindow({ content: linesElement(lines) }).open(map, at),
    closeInfo: () => map.clearInfoWindow(),
    onZoom: (run) => map.on('zoomend', () => run(map.getZoom())),
    destroy() {
      gone = true
      map.destroy()
    },
  }
  maps.set(view, map)
  return view
}

const ring = ({ radius, fill, line, width }: Ring) => ({ radius, fillStyle: fill, strokeStyle: line, lineWidth: width })

export async function loadMapUI(): Promise<PathService> {
  const Simplifier = await pathPlatform()
  return { canvas: Simplifier.supportCanvas, layer: (view, look) => pathLayer(Simplifier, view, look) }
}

function pathLayer(Simplifier: PathSimplifierClass, view: MapView, look: PathLook): PathLayer {
  const { z, width, color, border, arrows, point, start, end, allPointsBelow, traveller } = look
  const layer = new Simplifier({
    map: maps.get(view),
    zIndex: z,
    autoSetFitView: false,
    clickToSelectPath: false,
    eventSupport: false,
    getPath: ({ path }: { path: LngLat[] }) => path,
    renderOptions: {
      pathLineStyle: {
        lineWidth: width,
        strokeStyle: color ?? null, // null draws no line, none the service's own
        borderWidth: border?.width,
        borderStyle: border?.color,
        dirArrowStyle: arrows ?? false,
      },
      ...(point && { keyPointStyle: ring(point) }),
      ...(start && { startPointStyle: ring(start) }),
      ...(end && { endPointStyle: ring(end) }),
      ...(allPointsBelow && { renderAllPointsIfNumberBelow: allPointsBelow }),
    },
  })
  let navigator: ReturnType<PathSimplifier['createPathNavigator']> | undefined

  function startTraveller() {
    if (!traveller) return
    const redraw = () => layer.renderLater()
    navigator = layer.createPathNavigator(0, {
      pathNavigatorStyle: {
        width: traveller.size[0],
        height: traveller.size[1],
        content: Simplifier.Render.Canvas.getImageContent(traveller.src, redraw, redraw),
        strokeStyle: null,
        fillStyle: null,
        ...(!traveller.trail && { pathLinePassedStyle: null }),
      },
    })
  }

  return {
    set(paths, fit) {
      navigator?.destroy()
      navigator = undefined
      layer.setData(paths.map(({ name, points }) => ({ name, path: points })))
      if (!paths.length) return
      startTraveller()
      if (fit) layer.setFitView(-1)
    },
    travel(index, part) {
      navigator?.moveToPoint(index, part)
      layer.renderLater()
    },
    show: (on) => (on ? layer.show() : layer.hide()),
    remove() {
      navigator?.destroy()
      layer.setData([])
      layer.hide()
    },
  }
}
