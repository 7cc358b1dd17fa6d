export type Edition = 'enterprise' | 'manager' | 'dispatch'

/** Head of a preset command envelope. Which keys it has differs by service; see the page's config.js. */
export interface EnvelopeHead {
  cmd: string
  server_id: string | number
  user_id: string | number
  driver_id?: string | number
  session_id?: string
  version?: string
  isCompress?: boolean
  is_compress?: string
  manager_id?: string
}

export interface CommandEnvelope {
  head: EnvelopeHead
  content?: unknown
}

/** The plain globals that a deployment sets in `config.js`, beside each edition's page. */
export interface RuntimeConfig {
  edition: Edition

  /** Command services. */
  serviceURL: string
  lineBusURL: string
  StationMessageURL: string
  WBtestUrl: string
  busLine: string
  URLNp: string
  bus_query: string
  busSMSURL: string
  Server: CommandEnvelope
  NPSERVER: CommandEnvelope
  LineServer: CommandEnvelope
  testServer: CommandEnvelope
  DriverServer: CommandEnvelope
  BusSMSServer: CommandEnvelope
  onlineServer: CommandEnvelope
  /** Head ids under which one driver's clock records are asked for. */
  kqDetailServerId: string
  kqDetailUserId: string
  /** Only these origins may take the place of a command service; empty: any http(s) address. */
  trustedServiceOrigins: string[]

  /** ERP service; an empty address is the page's own origin. */
  ErpBaseUrl: string
  erpServerId: string
  access_token: string

  signalrURl: string
  addTaskURL: string
  /** The learning service, and its parts below it. */
  onlinelearnBaseUrl: string
  onlinebaseURL: string
  studyURL: string
  onlineURL: string
  onlinegroup_id: string
  richTextScriptURL: string

  /** Map and positions, in degrees. */
  city: string
  mapKey: string
  /** Module that draws the maps where no key is set. */
  mapServiceURL: string
  mapDefaultCentre: [longitude: number, latitude: number]
  nearStationPosition: { lat: number; lon: number } | undefined
  clockDefaultPosition: [longitude: number, latitude: number] | undefined
  kmh: number | undefined

  /** What the product says of its operator. */
  serverListURL: string
  fixedServerLabels: string[]
  productName: string
  operatorName: string
  registrationPhone: string
  /** The operator's own agreements, marked up as in the defaults; empty: the neutral ones. */
  serviceAgreement: string
  privacyAgreement: string
  sampleAccount: string
  menuIconBaseUrl: string
  logoURL: string
}

/** Always read at the moment of use: the route guard and the logins write here. */
export const runtimeConfig = (typeof window === 'undefined' ? globalThis : window) as unknown as RuntimeConfig

export const edition = (): Edition => runtimeConfig.edition

/** The entry of a table of edition differences that holds on this page. Without one of its own the dispatch edition has the enterprise's. */
export function byEdition<T>(table: { enterprise: T; manager: T; dispatch?: T }): T {
  const own = edition()
  return own in table ? (table[own] as T) : table.enterprise
}
