/*
 * Fulfils the map port with `SvgMap` as the drawing underneath. `open` joins one `SvgMap` with one
 * `PointLayers` and returns a view that passes calls on to them. Path layers are loaded separately
 * and get only the view, so `maps` leads from it back to its drawing; the view must therefore come
 * from `open`.
 */
import { PointLayers } from '../../src/clients/map/drawn-points.ts'
import { linesElement } from '../../src/clients/map/elements.ts'
import type { LngLat, MapAdapter, MapOptions, MapView } from '../../src/clients/map/port.ts'
import { pathLayer } from './paths.ts'
import { pointLayer } from './points.ts'
import { addControls, SvgMap } from './svg-map.ts'

/**
 * Draws maps in SVG where no map service is at hand. What it shows can be read from the page: `[data-key]` are points,
 * `[data-name]` paths, `[data-info]` is the open window, the svg has `data-centre` and `data-zoom`.
 * Its address can name faults: `?fails=map`, `?fails=paths`, `?fails=canvas`, `?fails=address`, `?late=500`.
 */
const asked = new URL(import.meta.url).searchParams
/**
 * The parameter may be repeated, so several faults can be on at once.
 */
const fails = (part: string) => asked.getAll('fails').includes(part)

async function load(part: string): Promise<void> {
  // Without `late` the delay is 0. The wait comes before the fault, so a failure can be late too.
  await new Promise((resolve) => setTimeout(resolve, Number(asked.get('late'))))
  if (fails(part)) throw new Error('The map service does not load')
}

/**
 * Weak keys, so this table keeps no map alive whose view has been let go.
 */
const maps = new WeakMap<MapView, SvgMap>()

function open(element: HTMLElement, options: MapOptions = {}): MapView {
  const map = new SvgMap(element, options.centre, options.zoom)
  const layers = new PointLayers(map.window)
  let info: HTMLElement | undefined
  // Does nothing until a window opens, so that `closeInfo` can run at any time.
  let stop = () => {}
  addControls(map, options)

  const closeInfo = () => {
    stop()
    info?.remove()
  }
  const view: MapView = {
    moveTo: (at, zoom) => map.moveTo(at, zoom),
    bringOut(at, covered) {
      const centre = layers.centreToShow(at, covered)
      if (centre) map.moveTo(centre)
    },
    fitAll: () => map.fit(layers.positions()),
    points: (layerOptions) => pointLayer(map, layers, layerOptions),
    info(at, lines) {
      // Only one window is open at a time, and the old one must stop following the map before
      // `stop` is replaced.
      closeInfo()
      const box = linesElement(lines, 'ui-flag')
      box.dataset.info = ''
      box.onclick = closeInfo
      let aside = 0
      const put = () => {
        const [x, y] = map.place(at)
        box.style.cssText = `position:absolute;left:${x + aside}px;top:${y}px;z-index:9999;white-space:nowrap;transform:translate(-50%,calc(-100% - 12px))`
      }
      put()
      // It has to be in the page before its width can be measured below.
      map.above.append((info = box))
      // Near the edge of the map it opens a little aside, so that all of it shows.
      const [x, room] = [map.place(at)[0], box.offsetWidth / 2 + 8]
      // On a map 375 wide, a box of 200 needs 108 pixels on either side: at x = 50 it moves 58 to
      // the right, in the middle it doesn't move.
      aside = Math.max(room, Math.min(x, map.size[0] - room)) - x
      put()
      // From now on it follows every change of the view, with the same shift aside.
      stop = map.onDraw(put)
    },
    closeInfo,
    onZoom: map.onZoom,
    destroy: () => map.svg.remove(),
  }
  maps.set(view, map)
  return view
}

const RADIUS = 6_378_137
/**
 * Great-circle distance by the haversine formula on a sphere; one degree of latitude comes to
 * about 111,319 metres.
 */
function metres([lng, lat]: LngLat, [otherLng, otherLat]: LngLat): number {
  const rad = (angle: number) => (angle * Math.PI) / 180
  const half = (a: number, b: number) => Math.sin(rad(b - a) / 2) ** 2
  const chord = half(lat, otherLat) + Math.cos(rad(lat)) * Math.cos(rad(otherLat)) * half(lng, otherLng)
  return 2 * RADIUS * Math.asin(Math.sqrt(chord))
}

const adapter: MapAdapter = {
  async loadMap() {
    await load('map')
    return {
      open,
      metres,
      async addressOf([lng, lat]) {
        if (fails('address')) return undefined
        // Derived from the position, so the same place gets the same number again.
        const number = Math.round((lng + lat) * 1000) % 100
        return { city: '清江市', district: '江南区', township: '城西街道', street: '药都大道', streetNumber: `${number}号` }
      },
    }
  },
  async loadMapUI() {
    await load('paths')
    return {
      canvas: !fails('canvas'),
      layer: (view, look) => pathLayer(maps.get(view) as SvgMap, look),
    }
  },
}
/**
 * They can be taken out of the adapter because neither uses `this`.
 */
export const { loadMap, loadMapUI } = adapter
