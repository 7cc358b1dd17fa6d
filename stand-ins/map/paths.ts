import type { LngLat, PathLayer, PathLook, Px, Ring } from '../../src/clients/map/port.ts'
import { type SvgMap, shape } from './svg-map.ts'

/** Leaves out points that lie nearer than `gap` pixels to the one before; the last one stays. */
function thinned(points: readonly Px[], gap: number): Px[] {
  const kept: Px[] = []
  for (const [i, point] of points.entries()) {
    const last = kept[kept.length - 1]
    if (!last || i === points.length - 1 || Math.hypot(point[0] - last[0], point[1] - last[1]) >= gap) kept.push(point)
  }
  return kept
}

const line = (points: readonly Px[], width: number, stroke: string | undefined, name?: string) =>
  shape('polyline', {
    points: points.map((point) => point.map((length) => length.toFixed(1)).join()).join(' '),
    fill: 'none',
    stroke,
    'stroke-width': width,
    'stroke-linejoin': 'round',
    'data-name': name,
  })

const circle = ([cx, cy]: Px, { radius, fill = '#fffeef', line: stroke, width }: Ring) =>
  shape('circle', { cx, cy, r: radius, fill, stroke, 'stroke-width': width })

/** A picture of its own, which the browser moves without painting it anew. */
const MOVES = 'will-change:transform'
/** Points in a piece of the line behind the rider. */
const PIECE = 200
const trailLine = (points: readonly Px[]) => line(thinned(points, 1), 4, '#087ec4')

const degrees = (from: Px, to: Px) => (Math.atan2(to[1] - from[1], to[0] - from[0]) * 180) / Math.PI

export function pathLayer(map: SvgMap, look: PathLook): PathLayer {
  const { z, width, color, border, arrows, point, start, end, allPointsBelow = 0, traveller } = look
  const box = map.addGroup(z)
  box.setAttribute('style', MOVES)
  const rider = traveller && shape('image', { href: traveller.src, width: traveller.size[0], height: traveller.size[1], style: MOVES })
  const trail = traveller?.trail ? shape('g', { style: MOVES }) : undefined
  const tip = trailLine([])
  let paths: readonly { name: string; points: readonly LngLat[] }[] = []
  let place = { index: 0, part: 0 }
  /** The first path in the picture, and the rider's direction. */
  let track: Px[] = []
  let heading = 0
  /** Where the picture was drawn: as long as only the view moves, it moves along. */
  let drawn = { zoom: Number.NaN, centre: map.centre, at: [0, 0] as Px }

  function drawPath(name: string, all: readonly Px[]) {
    const way = thinned(all, 1)
    if (border) box.append(line(way, width + 2 * border.width, border.color))
    box.append(line(way, width, color, name))
    if (arrows)
      thinned(all, 60).forEach((to, i, spots) => {
        const from = spots[i - 1]
        const turn = from && `translate(${to}) rotate(${degrees(from, to)})`
        if (turn) box.append(shape('path', { d: 'M-3-2.500L0 0l-3 2.500', fill: 'none', stroke: '#fff', transform: turn }))
      })
    // Dense ones would hide the line.
    const sparse = point && thinned(all, 4 * point.radius).length === all.length
    if (point && (sparse || all.length < allPointsBelow)) box.append(...all.map((at) => circle(at, point)))
    const [first, last] = [all[0], all[all.length - 1]]
    if (start && first) box.append(circle(first, start))
    if (end && last) box.append(circle(last, end))
  }

  /** Grows in pieces: only its tip is drawn anew at every step. */
  function drawTrail(box: SVGElement, now: Px) {
    const done = Math.floor(place.index / PIECE)
    while (box.childElementCount > done + 1) box.lastElementChild?.remove()
    for (let i = box.childElementCount - 1; i < done; i++) box.append(trailLine(track.slice(i * PIECE, (i + 1) * PIECE + 1)))
    tip.setAttribute('points', [...track.slice(done * PIECE, place.index + 1), now].join(' '))
  }

  /** Only this runs while a track is replayed. */
  function moveRider() {
    const from = track[place.index]
    if (!rider || !traveller || !from) return
    const next = track[place.index + 1] ?? from
    const now: Px = [from[0] + place.part * (next[0] - from[0]), from[1] + place.part * (next[1] - from[1])]
    // Where the track stands still, the picture keeps its direction.
    if (next[0] !== from[0] || next[1] !== from[1]) heading = degrees(from, next) + 90
    const [wide, high] = traveller.size
    rider.setAttribute('transform', `translate(${now}) rotate(${heading}) translate(${-wide / 2} ${-high / 2})`)
    if (trail) drawTrail(trail, now)
  }

  function follow() {
    if (map.zoom !== drawn.zoom) return draw()
    const [[x, y], [left, top]] = [map.place(drawn.centre), drawn.at]
    box.setAttribute('transform', `translate(${x - left} ${y - top})`)
  }

  function draw() {
    drawn = { zoom: map.zoom, centre: map.centre, at: map.place(map.centre) }
    box.removeAttribute('transform')
    box.replaceChildren()
    track = []
    for (const { name, points } of paths) {
      const all = points.map((at) => map.place(at))
      drawPath(name, all)
      if (!track.length) track = all
    }
    trail?.replaceChildren(tip)
    if (paths.length) box.append(...[trail, rider].flatMap((part) => part ?? []))
    moveRider()
  }
  const stop = map.onDraw(follow)

  return {
    set(all, fit) {
      paths = all
      place = { index: 0, part: 0 }
      drawn.zoom = Number.NaN
      if (fit) map.fit(all.map(({ points }) => points))
      follow()
    },
    travel(index, part) {
      place = { index, part }
      moveRider()
    },
    show: (on) => void (box.style.display = on ? '' : 'none'),
    remove() {
      stop()
      box.remove()
    },
  }
}
