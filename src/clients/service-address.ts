import { runtimeConfig } from './runtime-config'

/** Origins of servers that a downloaded list named, beside those that the deployment trusts. */
const listed = new Set<string>()
export function trustServers(addresses: readonly string[]): void {
  for (const text of addresses) {
    const url = parse(text)
    if (url) listed.add(url.origin)
  }
}

function parse(text: unknown): URL | undefined {
  if (typeof text !== 'string' || !/^https?:\/\//i.test(text)) return undefined
  try {
    const url = new URL(text)
    return url.username || url.password ? undefined : url
  } catch {
    return undefined
  }
}

/** Commands carry names and passwords, so an address from outside must be absolute http(s) and, where a list is set, on it. */
export function isServiceAddress(text: unknown): text is string {
  const url = parse(text)
  const trusted = runtimeConfig.trustedServiceOrigins ?? []
  return url !== undefined && (trusted.length === 0 || trusted.includes(url.origin) || listed.has(url.origin))
}
