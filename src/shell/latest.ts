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

/** One at a time: whoever calls while it runs waits for the same answer. */
export function joined<Result>(run: () => Promise<Result>): () => Promise<Result> {
  let running: Promise<Result> | undefined
  return () => {
    running ??= run().finally(() => void (running = undefined))
    return running
  }
}

/** What comes within so many milliseconds, else nothing. The work goes on, and what it does in the end still counts. */
export const within = <Result>(ms: number, work: Promise<Result>): Promise<Result | undefined> =>
  Promise.race([work, new Promise<undefined>((resolve) => setTimeout(resolve, ms))])
