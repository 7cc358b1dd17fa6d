import type { HubConnection } from '@microsoft/signalr'
import { runtimeConfig } from '../runtime-config'

export interface HubMessage {
  msg: string | number
  conn_id?: string
  user_id?: string | number
  /** 400: the connection isn't open, nothing was subscribed. */
  state?: number
}

/** `HubClient`: the real-time connection of the enterprise edition. Its library loads with the first `init`. */
class HubClient {
  connection: HubConnection | undefined
  private open = false
  private opening: Promise<boolean> | undefined
  private ids: Pick<HubMessage, 'conn_id' | 'user_id'> = {}

  /** Opens the one connection of this page, whoever needs it first. Messages can be subscribed once it is true. */
  async connect(token: string): Promise<boolean> {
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
      .withAutomaticReconnect()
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

  on(name: string, handler: (message: HubMessage) => void): void {
    if (!this.open || !this.connection) {
      handler({ msg: '', state: 400 })
      return
    }
    this.connection.on(name, (message: HubMessage) => {
      if (message?.conn_id) this.ids = { conn_id: message.conn_id, user_id: message.user_id }
      handler(message)
    })
  }

  async invoke(name: string, ...data: unknown[]): Promise<unknown> {
    return this.connection?.invoke(name, ...data)
  }

  outConnId = (): string => this.ids.conn_id ?? ''
}

export const SignalDom = new HubClient()
