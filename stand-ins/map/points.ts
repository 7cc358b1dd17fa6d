/*
 * Shows points on the map in one of two ways and reports taps on them. Large numbers become images
 * inside the SVG, made anew at every redraw; otherwise each point is an HTML element that is kept
 * and shifted. Both kinds register with the shared `PointLayers` and with `map.onDraw`, so they
 * follow the view until their layer's cleanup calls `stop`.
 */
import type { PointLayers } from '../../src/clients/map/drawn-points.ts'
import { cornerOf } from '../../src/clients/map/elements.ts'
import type { MapPoint, PointLayer, PointLayerOptions } from '../../src/clients/map/port.ts'
import { type SvgMap, shape } from './svg-map.ts'

export function pointLayer(map: SvgMap, layers: PointLayers, options: PointLayerOptions = {}): PointLayer {
  return options.mass ? dotLayer(map, layers, options) : markerLayer(map, layers, options)
}

/** Dots lie in the drawing itself, below all markers. */
function dotLayer(map: SvgMap, layers: PointLayers, { z = 100, onTap }: PointLayerOptions): PointLayer {
  const box = map.addGroup(z)
  const draw = (points: readonly MapPoint[]) => {
    const dots = points.map((point) => {
      // `cornerOf` gives the offset from the point's place to the upper left corner of its icon.
      const [[x, y], [left, up], [width, height]] = [map.place(point.at), cornerOf(point), point.icon.size]
      const dot = shape('image', { 'data-key': point.key, href: point.icon.src, x: x + left, y: y + up, width, height })
      dot.addEventListener('click', () => onTap?.(point.key, point.at))
      return dot
    })
    // Swaps all dots at once; their listeners go with them, so nothing may be remembered on a dot.
    box.replaceChildren(...dots)
  }
  // `stop` is set only after this call, since it needs `redraw`. The cleanup must not run before
  // then.
  const { layer, redraw } = layers.add(draw, () => {
    stop()
    box.remove()
  })
  const stop = map.onDraw(redraw)
  return layer
}

function markerLayer(map: SvgMap, layers: PointLayers, { z = 100, topOnTap, onTap }: PointLayerOptions): PointLayer {
  // The point each element shows now. Redraws place elements from it, and taps read the current
  // position.
  const places = new Map<HTMLElement, MapPoint>()
  let top = 0

  // Serves for first drawing and for later moves, so `places` is up to date after both.
  const put = (element: HTMLElement, point: MapPoint) => {
    const [[x, y], [left, up]] = [map.place(point.at), cornerOf(point)]
    element.style.left = `${x + left}px`
    element.style.top = `${y + up}px`
    places.set(element, point)
  }
  const { layer, redraw } = layers.addElements<HTMLElement>(
    {
      draw(point, element) {
        element.dataset.key = point.key
        element.style.position = 'absolute'
        element.style.zIndex = String(point.z ?? z)
        element.onclick = () => {
          // The counter rises with every tap, giving 1001, 1002 and so on: the marker tapped last
          // lies on top.
          if (topOnTap) element.style.zIndex = String(1000 + ++top)
          // The handler still holds the point it was drawn with; after a move only `places` knows
          // the right position.
          onTap?.(point.key, places.get(element)?.at ?? point.at)
        }
        put(element, point)
        map.above.append(element)
        return element
      },
      move: put,
      erase(element) {
        places.delete(element)
        element.remove()
      },
    },
    () => stop(),
  )
  // Moves the standing markers first, as their pixels change with every view.
  const stop = map.onDraw(() => {
    for (const [element, point] of places) put(element, point)
    redraw()
  })
  return layer
}
