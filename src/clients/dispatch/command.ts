import { readJson } from '../reply'
import type { CommandEnvelope } from '../runtime-config'

/** What every command answers; the commands' own fields stand beside these. */
export interface CommandReply<C = unknown> {
  content: { result: string | number; describle: string } & C
}
/** A call without a usable answer: no `content`, so every test of its result fails. */
export interface CommandFailure {
  failed: true
  status: number
  content?: undefined
}

export interface CommandRoad {
  envelope: () => CommandEnvelope
  address: () => string
  method: 'get' | 'post'
  /** Milliseconds; none: waits for ever. */
  timeout?: number
  /** Whether a failed call rejects; else it resolves with a `CommandFailure`. */
  rejects?: boolean
  /** Runs before the envelope is written, for heads that are filled late. */
  prepare?: () => void
  /** Further query parameters of a GET. */
  query?: () => Record<string, string>
}

type Send<Q, R> = (...content: undefined extends Q ? [content?: Q] : [content: Q]) => Promise<R | CommandFailure>

/** One command: its content and the fields that its reply's `content` adds to `result` and `describle`. */
export const command = <Q, C = unknown>(own: Partial<CommandRoad> = {}): Send<Q, CommandReply<C>> => own as never

/** A command whose reply has another shape than `CommandReply`. */
export const commandOf = <Q, R>(own: Partial<CommandRoad> = {}): Send<Q, R> => own as never

/** A client is its road; every command is one line, and may differ from the road. */
export function commandClient<T extends object>(road: CommandRoad, commands: T): T {
  const calls: Record<string, unknown> = {}
  for (const [cmd, own] of Object.entries(commands)) calls[cmd] = (content?: unknown) => sendCommand({ ...road, ...own }, cmd, content)
  return calls as T
}

/** The envelope is shared by the whole page: it is written and read out in one step. */
export function writeEnvelope(envelope: CommandEnvelope, cmd: string, content: unknown): string {
  envelope.head.cmd = cmd
  if (content === undefined) delete envelope.content
  else envelope.content = content
  return JSON.stringify(envelope)
}

export async function sendCommand(road: CommandRoad, cmd: string, content?: unknown): Promise<unknown> {
  road.prepare?.()
  const req = writeEnvelope(road.envelope(), cmd, content)
  const address = road.address().replace(/\u200B/g, '')
  const stop = new AbortController()
  const timer = road.timeout ? setTimeout(() => stop.abort(), road.timeout) : undefined
  let status = 0
  try {
    const reply =
      road.method === 'get'
        ? await fetch(`${address}${address.includes('?') ? '&' : '?'}${new URLSearchParams({ req, ...road.query?.() })}`, {
            signal: stop.signal,
          })
        : await fetch(address, { method: 'POST', body: new URLSearchParams({ req }), signal: stop.signal })
    status = reply.status
    const body = status === 200 ? readJson<object | undefined>(await reply.text(), undefined) : undefined
    if (body) return body
  } catch {
    // No answer: told below. The error itself may hold the address, and that a password.
  } finally {
    clearTimeout(timer)
  }
  if (road.rejects) throw new Error(`command ${cmd}: ${status || 'no answer'}`)
  return { failed: true, status } satisfies CommandFailure
}
