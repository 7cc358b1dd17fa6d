import type { Px } from './port'

/**
 * Where a label stands, seen from its icon: `x` 1 is to the right, -1 to the left; `y` 1 is below, -1 above; 0 is in line with it.
 * `away` is the space between them in pixels.
 */
export interface LabelPlace {
  x: -1 | 0 | 1
  y: -1 | 0 | 1
  away: number
}

/** An icon in the view, by its top left corner, and the size of its label, if it has one. */
export interface Marked {
  corner: Px
  icon: Px
  label?: Px
  /** Where the label stands now. */
  place?: LabelPlace
  /** Whether the label stays away rather than cover anything, or never does; else it may cover a little. */
  room?: 'free' | 'any'
}

/** Pixels between an icon and a label beside it. */
export const NEAR = 4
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
const around = (away: number) => SIDES.map((side): LabelPlace => ({ ...side, away }))
const BESIDE = around(NEAR)
const ALL = [...BESIDE, ...around(22), ...around(44)]
/** Among more icons than this, labels further off would only add to the crowd. */
const CROWD = 60

/** The view is looked at in squares of so many pixels: no larger, or an icon would be in the way of its own label. */
const SQUARE = NEAR

/** Where a label begins along one direction. */
function start(side: number, away: number, icon: number, size: number, label: number): number {
  if (side === 0) return icon + (size - label) / 2
  return side > 0 ? icon + size + away : icon - away - label
}

/**
 * For each label the first place where it covers no icon and no label before it, or else where it covers little.
 * None: it stays away until the map is nearer. The label of an icon beyond the edge of the view doesn't hang into it.
 */
export function placesOfLabels(marks: readonly Marked[], view: Px): (LabelPlace | undefined)[] {
  const [columns, rows] = [Math.ceil(view[0] / SQUARE), Math.ceil(view[1] / SQUARE)]
  const taken = new Uint8Array(columns * rows)

  /** How many squares under a box are taken, counted up to `enough`; `take` takes the others. */
  function covered([left, top]: Px, [width, height]: Px, enough: number, take = false): number {
    let count = 0
    for (let y = Math.floor(top / SQUARE); y * SQUARE < top + height && count < enough; y++)
      for (let x = Math.floor(left / SQUARE); x * SQUARE < left + width; x++)
        if (x < 0 || y < 0 || x >= columns || y >= rows || taken[y * columns + x]) count++
        else if (take) taken[y * columns + x] = 1
    return count
  }
  const take = (corner: Px, size: Px) => covered(corner, size, Number.POSITIVE_INFINITY, true)

  for (const { corner, icon } of marks) take(corner, icon)
  const isOut = ([x, y]: Px, [width, height]: Px) => x + width < 0 || y + height < 0 || x > view[0] || y > view[1]
  const places = marks.length > CROWD ? BESIDE : ALL
  return marks.map(({ corner, icon, label, place, room }) => {
    if (!label) return undefined
    const cornerAt = ({ x, y, away }: LabelPlace): Px => [
      start(x, away, corner[0], icon[0], label[0]),
      start(y, away, corner[1], icon[1], label[1]),
    ]
    if (isOut(corner, icon)) return BESIDE.find((side) => isOut(cornerAt(side), label))
    let best: LabelPlace | undefined
    // One that covers more than a quarter of itself would hide other vehicles and not be read either.
    let least = { free: 1, little: (label[0] * label[1]) / SQUARE ** 2 / 4, any: Number.POSITIVE_INFINITY }[room ?? 'little']
    // A label that can stay beside its icon does: else all would jump about whenever one moves.
    for (const tried of [...BESIDE.filter((one) => one === place), ...(room === 'free' ? BESIDE : places)]) {
      const count = covered(cornerAt(tried), label, least)
      if (count < least) [best, least] = [tried, count]
      if (!least) break
    }
    if (best) take(cornerAt(best), label)
    return best
  })
}
