import { fetchWithin } from '../fetch-within'
import { readJson } from '../reply'
import { runtimeConfig } from '../runtime-config'

export interface ErpReply<R = unknown> {
  head: { result: string | number; describle: string }
  context: R
}

/** A page of rows; `total` counts the rows of all pages. */
export interface ErpPage<R> {
  list: R[]
  total: number
}

/** Rejection of a call that got no usable answer, of any service. It holds no address, since that may carry a token. */
export class ErpFailure extends Error {
  /** The user knows why. */
  told = false
  constructor(
    readonly status: number,
    readonly text: string,
  ) {
    super(`service: ${status || 'no answer'}`)
  }
}

/** A reply that has come. Some commands reject without one, others resolve to a `CommandFailure`. */
export type Answered<Reply> = Exclude<Reply, { failed: true }>

/** The reply of any service, or nothing when the call got none. */
export const answered = <Reply extends object>(call: Promise<Reply>): Promise<Answered<Reply> | undefined> =>
  call.then(
    (reply) => ((reply as { failed?: true }).failed ? undefined : (reply as Answered<Reply>)),
    (error) => {
      if (error instanceof ErpFailure) return undefined
      throw error
    },
  )

/** The same call, given up after `ms`: a lost answer would keep the user waiting for as long as the connection stands. */
export const atMost = <Reply>(ms: number, call: Promise<Reply>): Promise<Reply> =>
  Promise.race([call, new Promise<never>((_, giveUp) => setTimeout(() => giveUp(new ErpFailure(0, '')), ms))])

let reportFailure: (failure: ErpFailure) => boolean = () => false
/** How often the user has heard why an answer didn't come: a list that lost its page then doesn't say so over it. */
export const toldFailures = { count: 0 }
/** Start-up hands over what tells the user about a refused login or a missing page, and whether it does. */
export const onErpFailure = (report: typeof reportFailure): void => void (reportFailure = report)

/** An answer that takes longer counts as lost; files take their time. */
const LIMIT = 60_000
const UPLOAD_LIMIT = 120_000
/** Bytes per millisecond over a weak connection, on which a photo of 40 MB takes longer than that. */
const SLOWEST = 50

const ZERO_WIDTH_SPACE = /\u200B/g

function erpHeaders(): Record<string, string> {
  const token = runtimeConfig.access_token || readJson<string>(sessionStorage.getItem('login_userInfo'), '')
  return { Authorization: token, 'Access-Control-Allow-Origin': '*' }
}

const erpAddress = (path: string): string => (runtimeConfig.ErpBaseUrl + path).replace(ZERO_WIDTH_SPACE, '')

function withQuery(address: string, data: object): string {
  const query = new URLSearchParams()
  // A list travels as one parameter for each of its elements.
  for (const [key, value] of Object.entries(data))
    for (const one of Array.isArray(value) ? value : [value]) if (one != null) query.append(key, String(one))
  return `${address}?${query}`
}

/** What an HTTP 200 answer holds; anything else is reported and rejects. The learning service is held to the same. */
export async function answerOf<T>(sending: Promise<Response>): Promise<T> {
  // The error of a failed call is dropped: it may hold the address.
  const reply = await sending.catch(() => undefined)
  const text = (await reply?.text().catch(() => '')) ?? ''
  const body = reply?.status === 200 ? readJson<T | undefined>(text, undefined) : undefined
  if (body !== undefined) return body
  const failure = new ErpFailure(reply?.status ?? 0, readJson<{ message?: string }>(text, {}).message ?? '')
  failure.told = reportFailure(failure)
  if (failure.told) toldFailures.count++
  throw failure
}

/** `server_id` is written into the very record passed: a login hands that record on to the phone. */
export async function ErpRequest<R>(path: string, method = 'get', data: object = {}): Promise<ErpReply<R>> {
  const address = erpAddress(path)
  const headers = erpHeaders()
  if (data instanceof FormData) {
    const { size = 0 } = (data.get('file') ?? {}) as Partial<File>
    return answerOf(fetchWithin(Math.max(UPLOAD_LIMIT, size / SLOWEST), address, { method: 'POST', headers, body: data }))
  }
  Object.assign(data, { server_id: runtimeConfig.erpServerId })
  if (method.toLowerCase() === 'get') return answerOf(fetchWithin(LIMIT, withQuery(address, data), { headers }))
  return answerOf(
    fetchWithin(LIMIT, address, {
      method: 'POST',
      headers: { ...headers, 'Content-Type': 'application/json' },
      body: JSON.stringify(data),
    }),
  )
}
