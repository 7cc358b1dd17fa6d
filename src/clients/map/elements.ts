import { type LabelPlace, type Marked, NEAR } from './label-places'
import type { MapPoint, Px } from './port'

/** Where the top left corner of a point's icon stands, seen from its position. */
export const cornerOf = ({ icon, offset }: MapPoint): Px => offset ?? [-icon.size[0] / 2, -icon.size[1] / 2]

const px = (length: number) => `${length}px`
const sized = ([width, height]: Px) => ({ width: px(width), height: px(height) })

/** Icon and label of a point. */
export function pointElement({ icon, angle, title = '', label }: MapPoint): HTMLElement {
  const box = document.createElement('div')
  box.title = title
  Object.assign(box.style, { position: 'relative', cursor: 'pointer', ...sized(icon.size) })

  const picture = document.createElement('img')
  picture.alt = ''
  picture.draggable = false
  picture.src = icon.src
  Object.assign(picture.style, { display: 'block', transform: angle ? `rotate(${angle}deg)` : '', ...sized(icon.picture ?? icon.size) })
  box.append(picture)

  if (label) {
    box.prepend(document.createElement('i'))
    box.append(linesElement(label.lines, `ui-flag${label.small ? ' is-small' : ''}`))
    putLabel(box, undefined)
  }
  return box
}

/** Puts the label of a point's element beside its icon, on a line when it is further off; without a place it stays away. */
export function putLabel(element: HTMLElement, place: LabelPlace | undefined): void {
  const line = element.firstElementChild as HTMLElement
  const label = element.lastElementChild as HTMLElement
  const { x, y, away } = place ?? { x: 0, y: 0, away: NEAR }
  const off = `calc(100% + ${away}px)`
  const across = x ? `${x > 0 ? 'left' : 'right'}:${off}` : 'left:50%'
  const down = y ? `${y > 0 ? 'top' : 'bottom'}:${off}` : 'top:50%'
  label.style.cssText = `position:absolute;white-space:nowrap;${across};${down};transform:translate(${x ? 0 : -50}%,${y ? 0 : -50}%)`
  if (!place) label.style.visibility = 'hidden'

  const length = away === NEAR ? 0 : (away + Number.parseFloat(element.style.width) / 2) * Math.hypot(x, y)
  line.style.cssText = `position:absolute;left:50%;top:50%;width:${length}px;border-top:1px solid;transform-origin:0 0;transform:rotate(${Math.atan2(y, x)}rad)`
}

/** Width of a Latin letter, height of a line and space at the sides, as `ui-flag` has them. */
const TYPE = { letter: 8, line: 20, sides: 10 }
const SMALL_TYPE = { letter: 7, line: 16, sides: 6 }

/** What a point takes up in the view. Reading its label's size from the page would lay that out once more for each answer. */
export function markOf(point: MapPoint, [x, y]: Px, scale: number): Marked {
  const { icon, label } = point
  const [left, top] = cornerOf(point)
  const mark = { corner: [x + left, y + top], icon: icon.size } as const
  if (!label) return mark
  const { letter, line, sides } = label.small ? SMALL_TYPE : TYPE
  const widths = label.lines.map((text) => [...text].reduce((width, sign) => width + (sign > 'ÿ' ? 1.75 : 1) * letter, sides))
  return {
    ...mark,
    label: [scale * Math.max(...widths), scale * line * widths.length],
    room: label.stays ? 'any' : label.small ? 'free' : undefined,
  }
}

/** Names are typed by other users: they are text here and never markup. */
export function linesElement(lines: readonly string[], className = ''): HTMLElement {
  const box = document.createElement('div')
  box.className = className
  for (const line of lines) box.appendChild(document.createElement('div')).textContent = line
  return box
}
