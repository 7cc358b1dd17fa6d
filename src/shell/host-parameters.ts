import { byEdition, type EnvelopeHead, runtimeConfig } from '@/clients/runtime-config'
import { isServiceAddress } from '@/clients/service-address'

const ENVELOPES = ['Server', 'testServer', 'LineServer', 'DriverServer', 'onlineServer'] as const
const ADDRESSES = ['serviceURL', 'WBtestUrl', 'busLine', 'lineBusURL', 'StationMessageURL'] as const
/** What page addresses and logins may change. */
export const GIVEN_SETTINGS = [...ENVELOPES, ...ADDRESSES, 'access_token'] as const

type EnvelopeName = (typeof ENVELOPES)[number]
type Target = [envelope: EnvelopeName, key: keyof EnvelopeHead]

const heads = (key: keyof EnvelopeHead, ...names: EnvelopeName[]): Target[] => names.map((name) => [name, key])

/** Where the ids that the host sends along go. */
const TARGETS = {
  enterprise: {
    user_id: heads('user_id', 'Server', 'testServer', 'LineServer'),
    server_id: heads('server_id', 'Server', 'testServer', 'LineServer'),
    driver_id: [...heads('driver_id', 'DriverServer', 'testServer'), ...heads('user_id', 'onlineServer')],
  },
  manager: {
    user_id: heads('user_id', 'Server', 'testServer', 'LineServer'),
    server_id: heads('server_id', 'Server', 'testServer', 'LineServer'),
    driver_id: heads('driver_id', 'DriverServer'),
  },
  dispatch: {
    user_id: heads('user_id', 'Server', 'testServer', 'LineServer', 'DriverServer'),
    server_id: heads('server_id', 'Server', 'testServer', 'LineServer', 'DriverServer'),
    driver_id: heads('driver_id', 'DriverServer'),
  },
}

/** Tokens of those who were signed in on this page before: a step back may lead to their addresses. */
const spent = new Set<string>()

/** From now on a login's own token holds, and no address of the user before. */
export function takeToken(token: string): void {
  if (runtimeConfig.access_token) spent.add(runtimeConfig.access_token)
  spent.delete(token)
  runtimeConfig.access_token = token
}

/** Takes over what the host sends along with any address: `HostQueryParameters`. Absent and empty values change nothing. */
export function takeHostParameters(query: Record<string, unknown>): void {
  const text = (key: string) => (typeof query[key] === 'string' ? (query[key] as string) : '')
  if (spent.has(text('access_token'))) return

  for (const [key, targets] of Object.entries(byEdition(TARGETS)))
    if (text(key)) for (const [envelope, head] of targets) Object.assign(runtimeConfig[envelope]?.head ?? {}, { [head]: text(key) })

  if (isServiceAddress(text('http_address')))
    for (const name of ADDRESSES) if (runtimeConfig[name] !== undefined) runtimeConfig[name] = text('http_address')

  if (text('access_token') && runtimeConfig.access_token !== undefined) runtimeConfig.access_token = text('access_token')
}
