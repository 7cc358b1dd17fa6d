import { Toast } from 'vant'
import { h, render } from 'vue'

const waits = new Set<string[]>()
/** A layer of its own: closing the kit's one toast could take away a message that came meanwhile. */
const layer = document.createElement('div')
const seeThrough = { background: 'transparent' }

function draw(): void {
  const message = [...waits].pop()?.[0]
  const toast = { show: true, type: 'loading', message, duration: 0, overlay: true, overlayStyle: seeThrough, teleport: 'body' } as const
  render(message === undefined ? null : h(Toast, toast), layer)
}

/**
 * Covers the screen with a loading toast until the work ends, however it ends, or until a step back.
 * Never longer than `atMost` milliseconds: an answer may be lost, and nothing can be tapped meanwhile.
 */
export async function withWait<T>(work: Promise<T>, atMost = 30_000, text = '加载中...'): Promise<T> {
  const wait = [text]
  const end = () => void (waits.delete(wait) && draw())
  waits.add(wait)
  draw()
  window.addEventListener('popstate', end)
  const timer = setTimeout(end, atMost)
  try {
    return await work
  } finally {
    clearTimeout(timer)
    window.removeEventListener('popstate', end)
    end()
  }
}
