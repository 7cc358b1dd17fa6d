import type { LocationQuery, LocationQueryRaw, RouteLocationNormalized } from 'vue-router'

/** By the tokens that stand for them in addresses. */
export const records = new Map<string, object>()
const tokens = new WeakMap<object, string>()

/** From now on addresses name the record by this token. */
export function nameRecord(record: object, token: string): string {
  tokens.set(record, token)
  records.set(token, record)
  return token
}
const tokenOf = (record: object): string => nameRecord(record, tokens.get(record) ?? `~${Date.now().toString(36)}.${records.size}`)

/** A record stays in memory under a short token in the address; everything else is text. */
export function stringifyQuery(query: LocationQueryRaw = {}): string {
  const text = new URLSearchParams()
  for (const [key, value] of Object.entries(query))
    if (value != null) text.append(key, typeof value === 'object' ? tokenOf(value) : String(value))
  return text.toString()
}

export function parseQuery(search: string): LocationQuery {
  const query: Record<string, unknown> = {}
  for (const [key, value] of new URLSearchParams(search)) query[key] = /^~[\da-z]+\.\d+$/.test(value) ? records.get(value) : value
  return query as LocationQuery
}

/** For `router.beforeEach`: a pushed `false` would else be a boolean at first and the text "false" after going back. */
export const readAsAddress = (to: RouteLocationNormalized): void => void Object.assign(to, { query: parseQuery(stringifyQuery(to.query)) })
