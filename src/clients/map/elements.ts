import type { LabelPlace } from './label-places'
import { NEAR } from './label-places'
import type { MapPoint, Px } from './port'

/** Where the top left corner of a point's icon stands, seen from its position. */
export const cornerOf = ({ icon, offset }: MapPoint): Px => offset ?? [-icon.size[0] / 2, -icon.size[1] / 2]

const px = (length: number) => `${length}px`
const sized = ([width, height]: Px) => `width:${px(width)};height:${px(height)};`

/** Names are typed by other users: they are text here and never markup. */
export function linesElement(lines: readonly string[], className = ''): HTMLElement {
  const box = document.createElement('div')
  box.className = className
  for (const line of lines) box.appendChild(document.createElement('div')).textContent = line
  return box
}

type Label = NonNullable<MapPoint['label']>
const flag = ({ lines, small }: Label) => linesElement(lines, `ui-flag${small ? ' is-small' : ''}`)

/** Icon and label of a point. What changes is changed in place, and a label without a place isn't there at all. */
export class PointElement {
  readonly box = document.createElement('div')
  private readonly picture = document.createElement('img')
  private readonly around: HTMLElement[] = []

  constructor(point: MapPoint) {
    const { icon } = point
    this.box.style.cssText = `position:relative;cursor:pointer;${sized(icon.size)}`
    this.picture.style.cssText = `display:block;${sized(icon.picture ?? icon.size)}`
    this.picture.alt = ''
    this.picture.draggable = false
    this.box.append(this.picture)
    this.change(point)
  }

  /** Everything but size and label. */
  change({ icon, angle = 0, title = '' }: MapPoint, before?: MapPoint): void {
    if (icon.src !== before?.icon.src) this.picture.src = icon.src
    if (angle !== (before?.angle ?? 0)) this.picture.style.transform = angle ? `rotate(${angle}deg)` : ''
    if (title !== (before?.title ?? '')) this.box.title = title
  }

  /** Puts the label beside the icon, with a line between them when it is further off. */
  putLabel(label: Label | undefined, place: LabelPlace | undefined): void {
    for (const part of this.around.splice(0)) part.remove()
    if (!label || !place) return
    const { x, y, away, slide } = place
    const off = `calc(100% + ${away}px)`
    const across = x ? `${x > 0 ? 'left' : 'right'}:${off}` : `left:calc(50% + ${slide}px)`
    const down = y ? `${y > 0 ? 'top' : 'bottom'}:${off}` : 'top:50%'
    const text = flag(label)
    text.style.cssText = `position:absolute;white-space:nowrap;${across};${down};transform:translate(${x ? 0 : -50}%,${y ? 0 : -50}%)`
    this.around.push(text)
    this.box.append(text)
    if (away === NEAR) return
    const line = document.createElement('i')
    const length = (away + Number.parseFloat(this.box.style.width) / 2) * Math.hypot(x, y)
    line.style.cssText = `position:absolute;left:50%;top:50%;width:${length}px;border-top:1px solid;transform-origin:0 0;transform:rotate(${Math.atan2(y, x)}rad)`
    this.around.push(line)
    this.box.prepend(line)
  }
}

/** Measures of a label's text as the page shows it. */
interface Type {
  letters: number[]
  /** Of any other sign. */
  wide: number
  line: number
  sides: number
}
/** Letters of Latin text; all others are as wide as they are high. */
const LETTERS = Array.from({ length: 256 }, (_, code) => String.fromCharCode(code))

function measure(small: boolean): Type {
  const probe = flag({ lines: [''], small })
  probe.style.cssText = 'position:absolute;top:0;left:0;visibility:hidden;white-space:pre'
  const signs = [...LETTERS, '国'].map((sign) => {
    const element = document.createElement('span')
    element.textContent = sign >= ' ' ? sign : ''
    return element
  })
  probe.firstElementChild?.append(...signs)
  document.body.append(probe)
  const letters = signs.map((sign) => sign.getBoundingClientRect().width)
  const { width, height } = probe.getBoundingClientRect()
  const sides = width - letters.reduce((sum, one) => sum + one, 0)
  probe.remove()
  return { letters, wide: letters.pop() ?? 0, line: height, sides }
}

let textSize = ''
let types: readonly Type[] = []

/** The size of a label. Reading it from the page would lay that out once more for each answer. */
export function sizeOfLabel({ lines, small }: Label): Px {
  const { letters, wide, line, sides } = types[small ? 1 : 0] as Type
  let widest = 0
  for (const text of lines) {
    let width = sides
    for (const sign of text) width += letters[sign.charCodeAt(0)] ?? wide
    widest = Math.max(widest, width)
  }
  return [widest, line * lines.length]
}

/** Labels are as large as the screen's width and the system's text size make them. */
export function followTextSize(): void {
  const now = getComputedStyle(document.documentElement).fontSize
  if (now !== textSize) types = [measure(false), measure(true)]
  textSize = now
}
