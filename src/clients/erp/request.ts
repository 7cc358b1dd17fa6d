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

/** Rejection of a call that got no usable answer. It holds no address, since that may carry a token. */
export class ErpFailure extends Error {
  constructor(
    readonly status: number,
    readonly text: string,
  ) {
    super(`ERP service: ${status || 'no answer'}`)
  }
}

let reportFailure: (failure: ErpFailure) => void = () => {}
/** Start-up hands over what tells the user about a refused login or a missing page. */
export const onErpFailure = (report: typeof reportFailure): void => void (reportFailure = report)

const ZERO_WIDTH_SPACE = /\u200B/g

/** Also for upload controls that post by themselves. */
export function erpHeaders(): Record<string, string> {
  const token = runtimeConfig.access_token || readJson<string>(sessionStorage.getItem('login_userInfo'), '')
  return { Authorization: token, 'Access-Control-Allow-Origin': '*' }
}

export const erpAddress = (path: string): string => (runtimeConfig.ErpBaseUrl + path).replace(ZERO_WIDTH_SPACE, '')

function withQuery(address: string, data: Record<string, unknown>): string {
  const query = new URLSearchParams()
  for (const [key, value] of Object.entries(data))
    if (value != null) query.append(key, typeof value === 'object' ? JSON.stringify(value) : String(value))
  return `${address}${address.includes('?') ? '&' : '?'}${query}`
}

/** `server_id` is written into the very record passed: a login hands that record on to the phone. */
export async function ErpRequest<R>(path: string, method = 'get', data: object = {}): Promise<ErpReply<R>> {
  const address = erpAddress(path)
  const headers = erpHeaders()
  const form = data instanceof FormData
  if (!form) Object.assign(data, { server_id: runtimeConfig.erpServerId })

  let reply: Response
  try {
    if (method.toLowerCase() === 'get') reply = await fetch(withQuery(address, data as Record<string, unknown>), { headers })
    else if (form) reply = await fetch(address, { method: 'POST', headers, body: data })
    else
      reply = await fetch(address, {
        method: 'POST',
        headers: { ...headers, 'Content-Type': 'application/json' },
        body: JSON.stringify(data),
      })
  } catch {
    throw new ErpFailure(0, '')
  }
  const text = await reply.text().catch(() => '')
  if (reply.status === 200) {
    const body = readJson<ErpReply<R> | undefined>(text, undefined)
    if (body) return body
  }
  const failure = new ErpFailure(reply.status, readJson<{ message?: string }>(text, {}).message ?? '')
  reportFailure(failure)
  throw failure
}
