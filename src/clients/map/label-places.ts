import type { Px } from './port'

/**
 * Where a label stands, seen from its icon: `x` 1 is to the right, -1 to the left; `y` 1 is below, -1 above; 0 is in line with it.
 * `away` is the space between them in pixels; above and below it may `slide` aside to stay within the view.
 */
export interface LabelPlace {
  x: -1 | 0 | 1
  y: -1 | 0 | 1
  away: number
  slide: number
}

/** An icon in the view, by its top left corner, and the size of its label, if it has one. */
export interface Marked {
  corner: Px
  icon: Px
  /** It is turned, so its corners stand out. */
  turned?: boolean
  label?: Px
  /** Where the label stands now. */
  place?: LabelPlace
  /** The label shows beside its icon or not at all, or else in any case: far off, or over others where there is no room. */
  room?: 'beside' | 'any'
}

/** Pixels between an icon and a label beside it. */
export const NEAR = 6
/** The best liked first. */
const SIDES = [
  { x: 1, y: 0 },
  { x: -1, y: 0 },
  { x: 0, y: 1 },
  { x: 0, y: -1 },
  { x: 1, y: -1 },
  { x: 1, y: 1 },
  { x: -1, y: -1 },
  { x: -1, y: 1 },
] as const
const around = (away: number) => SIDES.map((side): LabelPlace => ({ ...side, away, slide: 0 }))
const BESIDE = around(NEAR)
const NEARBY = [...BESIDE, ...around(22), ...around(44)]
const ANYWHERE = [...NEARBY, ...around(66), ...around(88), ...around(110)]
/** Among more icons than this, labels further off would only add to the crowd. */
const CROWD = 60

interface Box {
  left: number
  top: number
  right: number
  bottom: number
}
const boxAt = (left: number, top: number, [width, height]: Px, air = 0): Box => ({
  left: left - air,
  top: top - air,
  right: left + width + air,
  bottom: top + height + air,
})

/** The view is looked at in squares of 32 pixels: each holds the boxes that reach into it. */
const square = (length: number) => length >> 5

/** What icons and labels have taken of the view. */
class TakenBoxes {
  private readonly squares = new Map<number, Box[]>()

  add(box: Box): void {
    for (let y = square(box.top); y <= square(box.bottom); y++)
      for (let x = square(box.left); x <= square(box.right); x++) {
        const held = this.squares.get(4096 * y + x)
        if (held) held.push(box)
        else this.squares.set(4096 * y + x, [box])
      }
  }

  /** How many boxes but its `own` a box touches, counted up to `enough`. */
  touched({ left, top, right, bottom }: Box, own: Box, enough: number): number {
    let count = 0
    for (let y = square(top); y <= square(bottom); y++)
      for (let x = square(left); x <= square(right); x++)
        for (const other of this.squares.get(4096 * y + x) ?? [])
          if (
            other.left <= right &&
            other.right >= left &&
            other.top <= bottom &&
            other.bottom >= top &&
            other !== own &&
            ++count >= enough
          )
            return count
    return count
  }
}

/** Where a label begins along one direction. */
function start(side: number, away: number, icon: number, size: number, label: number): number {
  if (side === 0) return icon + (size - label) / 2
  return side > 0 ? icon + size + away : icon - away - label
}

/**
 * For each label the first place where it touches no icon and no label before it. None: it stays away until the map is nearer.
 * The label of an icon beyond the edge of the view doesn't hang into it.
 */
export function placesOfLabels(marks: readonly Marked[], [width, height]: Px): (LabelPlace | undefined)[] {
  const taken = new TakenBoxes()
  const icons = marks.map(({ corner, icon, turned }) => boxAt(corner[0], corner[1], icon, turned ? icon[0] / 5 : 0))
  for (const box of icons) taken.add(box)
  const isOut = (box: Box) => box.right < 0 || box.bottom < 0 || box.left > width || box.top > height
  const isIn = (box: Box) => box.left >= 0 && box.top >= 0 && box.right <= width && box.bottom <= height
  const usual = marks.length > CROWD ? BESIDE : NEARBY
  const places = { beside: BESIDE, any: ANYWHERE }

  return marks.map(({ corner, icon, label, place: now, room }, i) => {
    if (!label) return undefined
    const own = icons[i] as Box
    const fits = isOut(own) ? isOut : isIn
    /** Above and below a label moves aside by so much that it stays within the view and yet by its icon. */
    const slideOf = (left: number) => {
      const most = (label[0] - icon[0]) / 2
      const into = Math.max(2 - left, Math.min(0, width - 2 - label[0] - left))
      return fits === isOut ? 0 : Math.round(Math.max(-most, Math.min(most, into)))
    }
    let best: { place: LabelPlace; box: Box } | undefined
    let least = room === 'any' ? Number.POSITIVE_INFINITY : 1
    // A label that can stay beside its icon does: else all would jump about whenever one moves.
    const held = now?.away === NEAR ? BESIDE.filter(({ x, y }) => x === now.x && y === now.y) : []
    for (const tried of [...held, ...(room ? places[room] : usual)]) {
      const left = start(tried.x, tried.away, corner[0], icon[0], label[0])
      const slide = tried.x ? 0 : slideOf(left)
      const box = boxAt(left + slide, start(tried.y, tried.away, corner[1], icon[1], label[1]), label, 1)
      const outside = fits(box) ? 0 : 5
      if (outside >= least) continue
      const count = outside + taken.touched(box, own, least)
      if (count >= least) continue
      best = { place: slide ? { ...tried, slide } : tried, box }
      least = count
      if (!least) break
    }
    if (best) taken.add(best.box)
    return best?.place
  })
}
