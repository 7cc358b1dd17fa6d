/**
 * Ends the call after `ms`, also while its answer is coming in: a web view has six connections to a service,
 * and those that hang would keep even the next screen from loading.
 */
export function fetchWithin(ms: number, address: string, init: RequestInit = {}): Promise<Response> {
  // Web views older than Chrome 66 have none: there a call ends with the connection.
  const stop = typeof AbortController === 'undefined' ? undefined : new AbortController()
  setTimeout(() => stop?.abort(), ms)
  // Addresses may hold a password, and answers a token: neither stays on the phone. A second question never waits for the first.
  return fetch(address, { ...init, cache: 'no-store', signal: stop?.signal })
}
