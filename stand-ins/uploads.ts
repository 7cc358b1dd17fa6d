/** Files that were uploaded since the start, by the last part of their address. */
const files = new Map<string, File>()

/** Keeps a file and answers its address; '' for names that begin with "fail", as when the disk is full. */
export function keepFile(file: unknown, request: Request): string {
  if (!(file instanceof File) || /^fail/i.test(file.name)) return ''
  const key = `${Date.now().toString(36)}${files.size}-${file.name}`
  files.set(key, file)
  return new URL(`/files/${encodeURIComponent(key)}`, request.url).href
}

export function serveFile(pathname: string): Response {
  const file = files.get(decodeURIComponent(pathname.slice('/files/'.length)))
  if (!file) return new Response('', { status: 404 })
  return new Response(file, { headers: { 'Content-Type': file.type || 'application/octet-stream' } })
}
