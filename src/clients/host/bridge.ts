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
function whenReady(run: (bridge: HostBridge) => void): void {
  if (window.hostBridge) run(window.hostBridge)
  else document.addEventListener('hostBridgeReady', () => window.hostBridge && run(window.hostBridge), { once: true })
}

/** Data go over exactly as given; a host that doesn't answer never calls back. */
export function callHandler(name: string, data: unknown = '', answer?: (text: string) => void): void {
  whenReady((bridge) => bridge.callHandler(name, data, answer))
}

const registered = new Map<string, { answer: string; run: (data: string) => void }>()

/**
 * The last registration of a name holds: screens register again whenever they show.
 * What takes a name from its screen for a while gives it back with the function returned.
 */
export function registerHandler(name: string, answer: string, run: (data: string) => void): () => void {
  const before = registered.get(name)
  const own = { answer, run }
  const giveBack = () => void (before && registered.get(name) === own && registered.set(name, before))
  registered.set(name, own)
  if (before) return giveBack
  whenReady((bridge) =>
    bridge.registerHandler(name, (data, respond) => {
      const handler = registered.get(name)
      respond(handler?.answer ?? '')
      handler?.run(data)
    }),
  )
  return giveBack
}
