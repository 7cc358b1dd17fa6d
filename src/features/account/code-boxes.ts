/** What the boxes hold after `typed` came into box `at`: white space dropped, a pasted code spread over the next boxes. */
export function spreadInput(boxes: readonly string[], at: number, typed: string): string[] {
  const characters = [...typed.replace(/\s/g, '')]
  if (!characters.length) return boxes.map((text, index) => (index === at ? '' : text))
  return boxes.map((text, index) => characters[index - at] ?? text)
}

/** The first empty box, or the last one. */
export function currentBox(boxes: readonly string[]): number {
  const empty = boxes.indexOf('')
  return empty < 0 ? boxes.length - 1 : empty
}
