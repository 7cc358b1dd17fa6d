/** What the phone app puts on the window, before or after the page has loaded. */
export interface HostBridge {
  callHandler(name: string, data: unknown, answer?: (text: string) => void): void
  registerHandler(name: string, handler: (data: string, respond: (text: string) => void) => void): void
}

declare global {
  interface Window {
    hostBridge?: HostBridge
  }
}

/** Runs at once when the host is there, else when it says it is ready. Without a host nothing is ever sent. */
export function whenReady(run: (bridge: HostBridge) => void): void {
  if (window.hostBridge) run(window.hostBridge)
  else document.addEventListener('hostBridgeReady', () => window.hostBridge && run(window.hostBridge), { once: true })
}
