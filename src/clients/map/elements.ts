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
    const [left, top] = label.offset ?? [icon.size[0] + 4, icon.size[1] / 2]
    const flag = linesElement(label.lines, `ui-flag${label.small ? ' is-small' : ''}`)
    Object.assign(flag.style, { position: 'absolute', left: px(left), top: px(top), whiteSpace: 'nowrap' })
    if (!label.offset) flag.style.transform = 'translateY(-50%)'
    box.append(flag)
  }
  return box
}

/** Names are typed by other users: they are text here and never markup. */
export function linesElement(lines: readonly string[], className = ''): HTMLElement {
  const box = document.createElement('div')
  box.className = className
  for (const line of lines) box.appendChild(document.createElement('div')).textContent = line
  return box
}
