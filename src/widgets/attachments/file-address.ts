import { runtimeConfig } from '@/clients/runtime-config'

/** A file's address as long as it is one: http(s), or a path of this page's server. '' for everything else. */
export function webAddress(text: unknown, base = location.href): string {
  if (typeof text !== 'string' || !text.trim()) return ''
  try {
    const url = new URL(text.trim(), base)
    return /^https?:$/.test(url.protocol) ? url.href : ''
  } catch {
    return ''
  }
}

/** Where a converted document stands: without an ERP address of its own, below "Document" on this page's server. */
export function pdfAddress(path: unknown, origin = location.origin): string {
  if (runtimeConfig.ErpBaseUrl) return webAddress(path, runtimeConfig.ErpBaseUrl)
  const [, below] = /Document(.*)/.exec(typeof path === 'string' ? path : '') ?? []
  return below === undefined ? '' : `${origin}//Document${below}`
}

/** What a file is called by its address. */
export function fileNameIn(url: unknown): string {
  const path = String(url ?? '').replace(/[?#].*/, '')
  const name = path.slice(path.lastIndexOf('/') + 1)
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}
