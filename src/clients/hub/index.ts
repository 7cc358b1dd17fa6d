import type { HubConnection } from '@microsoft/signalr'
import { runtimeConfig } from '../runtime-config'

export interface HubMessage {
  msg: string | number
  conn_id?: string
  user_id?: string | number
  /** 400: the connection isn't open, nothing was subscribed. */
  state?: number
}

type Listener = (message: HubMessage) => void

/** `HubClient`: the real-time connection of the enterprise edition. Its library loads with the first `init`. */
class HubClient {
  connection: HubConnection | undefined
  private open = false
  private opening: Promise<boolean> | undefined
  private token = ''
  private ids: Pick<HubMessage, 'conn_id' | 'user_id'> = {}
  /** What the connection calls for each handler: it takes the same one only once. */
  private readonly listeners = new WeakMap<Listener, Listener>()

  /** Opens the one connection of this page and its user, whoever needs it first. Messages can be subscribed once it is true. */
  async connect(token: string): Promise<boolean> {
    if (token !== this.token) this.opening = undefined
    this.token = token
    this.opening ??= this.init(token).then(
      () => this.start(),
      () => false,
    )
    const open = await this.opening
    if (!open) this.opening = undefined
    return open
  }

  /** A new connection takes the place of the old one, whose handlers go with it. */
  async init(token: string): Promise<void> {
    const { HubConnectionBuilder, LogLevel } = await import('@microsoft/signalr')
    const old = this.connection
    this.open = false
    this.connection = new HubConnectionBuilder()
      .withUrl(runtimeConfig.signalrURl, { accessTokenFactory: () => token })
      // Phones sleep and drive through tunnels: it never gives up.
      .withAutomaticReconnect({ nextRetryDelayInMilliseconds: ({ previousRetryCount }) => Math.min(30_000, 2000 * previousRetryCount) })
      .configureLogging(LogLevel.None) // Its messages would hold the address, and that the token.
      .build()
    await old?.stop()
  }

  async start(): Promise<boolean> {
    this.open = await (this.connection?.start() ?? Promise.reject()).then(
      () => true,
      () => false,
    )
    return this.open
  }

  /** Once for each connection, however often it is asked for. */
  on(name: string, handler: Listener): void {
    if (!this.open || !this.connection) {
      handler({ msg: '', state: 400 })
      return
    }
    const listener =
      this.listeners.get(handler) ??
      ((message: HubMessage) => {
        if (message?.conn_id) this.ids = { conn_id: message.conn_id, user_id: message.user_id }
        handler(message)
      })
    this.listeners.set(handler, listener)
    this.connection.on(name, listener)
  }

  async invoke(name: string, ...data: unknown[]): Promise<unknown> {
    return this.connection?.invoke(name, ...data)
  }

  outConnId = (): string => this.ids.conn_id ?? ''
}

export const SignalDom = new HubClient()
