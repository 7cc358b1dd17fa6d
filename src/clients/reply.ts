/** Ids and codes come as numbers or texts; nothing, 0 and '' are no id and equal nothing. */
export function sameId(a: unknown, b: unknown): boolean {
  return a != null && a !== '' && a !== 0 && a !== '0' && String(a) === String(b)
}

interface Outcome {
  result?: unknown
  describle?: unknown
}
interface Answer {
  head?: Outcome | null
  content?: Outcome | null
}

/** Marks a reply that says 200. One that doesn't keeps its type: it may still hold a message. */
declare const saysOk: unique symbol
type Ok<T> = Exclude<T, { failed: true }> & { [saysOk]: true }

/** A command's outcome stands in its `content`, whatever head comes with it; the ERP and learning services have it in the head alone. */
function outcome(reply: unknown): Outcome {
  const { head, content } = (reply ?? {}) as Answer
  return (content?.result == null ? head : content) ?? {}
}

/** Whether a reply of any service says 200. */
export const isOk = <T extends object>(reply: T | null | undefined): reply is Ok<T> => String(outcome(reply).result ?? '') === '200'

/** What a refusal without words says. */
export const REFUSED = '操作失败'

/** The server's words about an answer. A refusal without any says "操作失败", a lost answer nothing: `answeredOrTold` tells of that. */
export function describle(reply: object | null | undefined): string {
  const { describle } = outcome(reply)
  if (typeof describle === 'string' && describle) return describle
  return !reply || (reply as { failed?: true }).failed || isOk(reply) ? '' : REFUSED
}

/**
 * A good reply without what the screen needs counts as a refused one; 0 is something, '' and false are nothing:
 * `const reply = complete(await answeredOrTold(call), ({ context }) => context.basic_info)`
 */
export function complete<T extends object>(reply: T | undefined, needed: (reply: Ok<T>) => unknown): T | undefined {
  if (!isOk(reply)) return reply
  try {
    const held = needed(reply)
    if (held || held === 0) return reply
  } catch {
    // Not even what should hold it has come.
  }
  return { head: { result: 'incomplete' } } as unknown as T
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
