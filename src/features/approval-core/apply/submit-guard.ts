/** Keeps a hasty second tap from sending a form again. A refused tap doesn't make the wait longer. */
export function createGuard(now: () => number = Date.now): (ms: number) => boolean {
  let closedUntil = 0
  return (ms) => {
    if (now() < closedUntil) return false
    closedUntil = now() + ms
    return true
  }
}
