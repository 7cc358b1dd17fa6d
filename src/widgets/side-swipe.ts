/** Where a finger has gone: 1 to the left, to what comes next, -1 to the right; 0 when it went up or down, or was only a tap. */
export function sideSwipe(from: Touch | undefined, to: Touch | undefined): 1 | -1 | 0 {
  const right = (to?.clientX ?? 0) - (from?.clientX ?? 0)
  const down = (to?.clientY ?? 0) - (from?.clientY ?? 0)
  if (Math.abs(right) < 50 || Math.abs(right) < 2 * Math.abs(down)) return 0
  return right < 0 ? 1 : -1
}
