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
