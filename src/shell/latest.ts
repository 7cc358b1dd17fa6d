/**
 * Tells late replies from the newest one:
 * `const isNewest = ask(); const reply = await …; if (!isNewest()) return`
 */
export function newestOnly(): () => () => boolean {
  let last = 0
  return () => {
    const mine = ++last
    return () => mine === last
  }
}

/** One at a time: a second call does nothing until the first has ended, well or not. For what a second tap mustn't write again. */
export function oneAtATime<Given extends unknown[], Result>(
  run: (...given: Given) => Promise<Result>,
): (...given: Given) => Promise<Result | undefined> {
  let running = false
  return async (...given) => {
    if (running) return undefined
    running = true
    try {
      return await run(...given)
    } finally {
      running = false
    }
  }
}
