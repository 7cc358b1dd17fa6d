import { serveFile } from './uploads.ts'

const asText = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** The document preview service: shows a stored file, whose address comes as Base64, as a page. */
export async function preview(code: string): Promise<Response> {
  const address = new TextDecoder().decode(Uint8Array.from(atob(code), (byte) => byte.charCodeAt(0)))
  const path = address.replace(/^https?:\/\/[^/]+/, '')
  const file = serveFile(path)
  const name = decodeURIComponent(path.split('/').pop() ?? '')
  const src = asText(address)
  const type = file.headers.get('Content-Type') ?? ''
  const body = !file.ok
    ? `<p>文件不存在:${asText(name)}</p>`
    : type.startsWith('image/')
      ? `<img src="${src}" alt="">`
      : type.startsWith('video/')
        ? `<video src="${src}" controls></video>`
        : type.startsWith('text/')
          ? `<pre>${asText(await file.text())}</pre>`
          : type === 'application/pdf'
            ? `<embed src="${src}" type="${type}">`
            : `<p><a href="${src}" download>${asText(name)}</a></p>`
  const style = 'body{margin:16px;font:16px/1.6 system-ui}img,video,embed{width:100%}embed{height:90vh}pre{white-space:pre-wrap}'
  return new Response(
    `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><style>${style}</style>${body}`,
    { headers: { 'Content-Type': 'text/html; charset=utf-8' } },
  )
}
