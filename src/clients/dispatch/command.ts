import { answerOf, ErpFailure } from '../erp/request'
import { fetchWithin } from '../fetch-within'
import { isOk, readJson } from '../reply'
import { type CommandEnvelope, type RuntimeConfig, runtimeConfig } from '../runtime-config'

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

type NamesOf<T> = { [Name in keyof RuntimeConfig]: RuntimeConfig[Name] extends T ? Name : never }[keyof RuntimeConfig]

/** How a command travels. Envelope and address are settings, read at the moment of the call. */
export interface CommandRoad {
  envelope: NamesOf<CommandEnvelope>
  address: NamesOf<string>
  method: 'get' | 'post'
  /** Milliseconds; two minutes where the service sets no limit. */
  timeout?: number
  /** For what a page says as it closes: the call goes on without it. */
  keepalive?: boolean
  /**
   * What comes of a call without HTTP 200: a `CommandFailure`, unless named here. `answered` makes all of them the same.
   * 'rejects' does so with an `ErpFailure`, 'rejects as ERP' also tells the user as for ERP calls; 'body' is that of the refusing reply, if it has one.
   */
  failure?: 'rejects' | 'rejects as ERP' | 'body'
  /** Runs before the envelope is written, for heads that are filled late. */
  prepare?: () => void
  /** Further query parameters of a GET. */
  query?: () => Record<string, string>
  /** Where a good answer says so, if not in its `content`. */
  success?: 'head'
}

/** A road that differs between editions is a function: the edition is known when a command is sent. */
type Road = CommandRoad | (() => CommandRoad)

type Send<Q, R> = (...content: undefined extends Q ? [content?: Q] : [content: Q]) => Promise<R>

/** One command: its content and the fields that its reply's `content` adds to `result` and `describle`. */
export const command = <Q, C = unknown>(own?: Road): Send<Q, CommandReply<C> | CommandFailure> => own as never

/** A command that doesn't answer with a `CommandReply`. */
export const commandOf = <Q, R>(own?: Road): Send<Q, R> => own as never

/** A client is its road and one line for each command, which may take a road of its own. */
export function commandClient<T extends object>(road: Road, commands: T): T {
  const calls: Record<string, unknown> = {}
  for (const [cmd, own] of Object.entries<Road | undefined>(commands as never))
    calls[cmd] = (content?: unknown) => sendCommand(own ?? road, cmd, content)
  return calls as T
}

/** The envelope is shared by the whole page: it is written and read out in one step. */
function writeEnvelope(envelope: CommandEnvelope, cmd: string, content: unknown): string {
  envelope.head.cmd = cmd
  if (content === undefined) delete envelope.content
  else envelope.content = content
  return JSON.stringify(envelope)
}

/** Whatever a reply lacks, its `content` can be looked into. */
const withContent = (reply: { content?: unknown }) =>
  reply.content && typeof reply.content === 'object' ? reply : { ...reply, content: {} }

/** A good head only says that the command has arrived. What became of it stands in `content`: without an outcome it counts as refused. */
function withOutcome(reply: { content?: unknown }) {
  const whole = withContent(reply) as { content: { result?: unknown } }
  return isOk(whole) && whole.content.result == null ? { ...whole, content: { ...whole.content, result: '' } } : whole
}

export async function sendCommand(taken: Road, cmd: string, content?: unknown, own?: CommandEnvelope): Promise<unknown> {
  const road = typeof taken === 'function' ? taken() : taken
  road.prepare?.()
  const req = writeEnvelope(own ?? runtimeConfig[road.envelope], cmd, content)
  const sending = sendFields(runtimeConfig[road.address], { req, ...road.query?.() }, road.method, road.timeout, road.keepalive)
  if (road.failure === 'rejects as ERP') return withContent(await answerOf(sending))

  // The error of a failed call is dropped: it may hold the address, and that a password.
  const reply = await sending.catch(() => undefined)
  const body = readJson<object | undefined>(await reply?.text().catch(() => ''), undefined)
  if (body && (reply?.status === 200 || road.failure === 'body')) return road.success === 'head' ? withContent(body) : withOutcome(body)
  const status = reply?.status ?? 0
  if (road.failure === 'rejects') throw new ErpFailure(status, '')
  return { failed: true, status } satisfies CommandFailure
}

/** After `timeout` the call fails, also while its answer is coming in. */
export function sendFields(
  address: string,
  fields: Record<string, string>,
  method: 'get' | 'post' = 'get',
  timeout = 120_000,
  keepalive = false,
): Promise<Response> {
  const clean = address.replace(/\u200B/g, '')
  const data = new URLSearchParams(fields)
  return method === 'get'
    ? fetchWithin(timeout, `${clean}${clean.includes('?') ? '&' : '?'}${data}`, { keepalive })
    : fetchWithin(timeout, clean, { method: 'POST', body: data, keepalive })
}
