/** Ids and codes come as numbers or texts; nothing, 0 and '' are no id and equal nothing. */
export function sameId(a: unknown, b: unknown): boolean {
  return a != null && a !== '' && a !== 0 && a !== '0' && String(a) === String(b)
}

interface Answer {
  head?: { result?: unknown; describle?: unknown }
  content?: { result?: unknown; describle?: unknown } | null
}

/** Marks a reply that says 200. One that doesn't keeps its type: it may still hold a message. */
declare const saysOk: unique symbol
type Ok<T> = Exclude<T, { failed: true }> & { [saysOk]: true }

/** Whether a reply of the ERP service (`head`) or of a command service (`content`) says 200. */
export function isOk<T extends object>(reply: T | null | undefined): reply is Ok<T> {
  const { head, content } = (reply ?? {}) as Answer
  return String(head?.result ?? content?.result ?? '') === '200'
}

/** The server's own words about an answer, '' when there are none. */
export function describle(reply: unknown): string {
  const { head, content } = (reply ?? {}) as Answer
  const text = head?.describle ?? content?.describle
  return typeof text === 'string' ? text : ''
}

/** JSON from a server, the host or a store: what doesn't parse, or holds null, counts as absent. */
export function readJson<T>(text: unknown, otherwise: T): T {
  if (typeof text !== 'string' || !text) return otherwise
  try {
    return (JSON.parse(text) as T | null) ?? otherwise
  } catch {
    return otherwise
  }
}
