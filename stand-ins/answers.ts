import type { Person } from './company/people.ts'

/** What a stand-in service knows of one call. */
export interface Ask {
  /** The ERP data (query or JSON body), or the command's content. */
  // biome-ignore lint/suspicious/noExplicitAny: each answer knows what its endpoint gets
  data: any
  /** Who asks, by token or by the ids in the envelope; nobody when unknown. */
  person: Person | undefined
  /** The envelope's head, for commands. */
  head: Record<string, unknown>
  /** A multipart upload. */
  form?: FormData
  request: Request
}

/** One file for each business area holds its answers by endpoint or command name. What is returned becomes `context` or `content`. */
export type Answers = Record<string, (ask: Ask) => unknown>

/** All answers of a service. Each name has one file: else one of two would never be heard. */
export function joined(...files: Answers[]): Answers {
  const all: Answers = {}
  for (const file of files)
    for (const [name, answer] of Object.entries(file)) {
      if (all[name]) throw new Error(`Two files answer ${name}`)
      all[name] = answer
    }
  return all
}

/** Thrown by an answer: the service refuses in its own words. */
export class Refusal extends Error {
  constructor(
    readonly describle: string,
    readonly result: string | number = '500',
  ) {
    super(describle)
  }
}

/** Thrown by an answer: the service fails with an HTTP status. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    message = '',
  ) {
    super(message)
  }
}

/** A page of a whole list; without a size all of it. */
export function page<T>(all: T[], { page_index = 1, page_size = 0 }: { page_index?: unknown; page_size?: unknown }) {
  const size = Number(page_size) || all.length
  const from = (Number(page_index) - 1) * size
  return { list: all.slice(from, from + size), total: all.length }
}

/** Makes chosen answers fail, come late or not at all: most faults only show then. */
export interface Trouble {
  /** Part of the endpoint or command name; '' is every call. */
  name: string
  kind: 'refused' | 'broken' | 'late' | 'lost'
  /** For 'late': milliseconds. For 'broken': the HTTP status. */
  value?: number
  /** The service's words, for 'refused'. */
  text?: string
  /** How many calls it meets; none: all. */
  times?: number
}
export const troubles: Trouble[] = []

/** The real-time hub, where one runs: answers may tell every open page something, the same or each user's own. */
export const hub: { send(target: string, msg: unknown | ((userId: unknown) => unknown)): void; negotiate?(userId: number): Response } = {
  send() {},
}

/** Every call that came in, newest last, for tests and the phone page. */
export const calls: { name: string; data: unknown; head?: unknown }[] = []

/** A call without an answer keeps one of the browser's six connections, and the phone page needs some: the oldest is given up. */
const lost: ((error: HttpError) => void)[] = []
const neverAnswer = () =>
  new Promise((_, giveUp) => {
    if (lost.push(giveUp) > 3) lost.shift()?.(new HttpError(504))
  })

export async function meetTrouble(name: string): Promise<void> {
  const trouble = troubles.find((one) => name.includes(one.name) && one.times !== 0)
  if (!trouble) return
  if (trouble.times) trouble.times--
  if (trouble.kind === 'refused') throw new Refusal(trouble.text ?? '服务繁忙,请稍后重试')
  if (trouble.kind === 'broken') throw new HttpError(trouble.value ?? 500, trouble.text)
  if (trouble.kind === 'lost') await neverAnswer()
  await new Promise((resolve) => setTimeout(resolve, trouble.value ?? 3000))
}
