/** The box that scrolls an element: the screen's own, or a smaller one inside it. */
export function scrollBoxOf(element: HTMLElement | null): HTMLElement {
  for (let box = element?.parentElement; box; box = box.parentElement) if (/auto|scroll/.test(getComputedStyle(box).overflowY)) return box
  return document.documentElement
}

/** Whether an element is in sight sideways: the lists of other tabs stand beside the one shown, or aren't drawn at all. */
export function isShown(element: HTMLElement): boolean {
  const { width, left, right } = element.getBoundingClientRect()
  return width > 0 && right > 0 && left < innerWidth
}
