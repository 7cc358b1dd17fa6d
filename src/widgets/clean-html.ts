import purify from 'dompurify'

const TAGS =
  'p br div span font b strong i em u s del sub sup h1 h2 h3 h4 h5 h6 ul ol li blockquote pre code hr a img table caption colgroup col thead tbody tfoot tr th td'
const ATTRIBUTES = 'href src alt title width height colspan rowspan align color style'
/** What a text may say about its looks. Nothing that places it: it could cover the screen. */
const STYLES = [
  'color',
  'background-color',
  'text-align',
  'text-decoration',
  'text-indent',
  'font-size',
  'font-style',
  'font-weight',
  'line-height',
  'width',
]

/** What a page takes over from its address when it starts. */
const TAKEN_OVER = ['http_address', 'access_token', 'user_id', 'server_id', 'driver_id']

/** Kinds of files in which no script runs. Some servers read a path only as far as its ";". */
const INERT = /^[^;]+\.(?:pdf|png|jpe?g|gif|webp|bmp|docx?|xlsx?|pptx?|txt|csv|zip|rar|7z|mp[34]|mov|wav|m4a)$/i
const isFile = ({ pathname }: HTMLAnchorElement) => INERT.test(pathname)

/**
 * Such a link would open this application with a service of the writer's choice. Many servers send its page in place of a file that
 * they don't have; but a place in a file, such as "#page=2", has no path and no query.
 */
const opensThisPage = (link: HTMLAnchorElement) =>
  (isFile(link) ? /[/?]/.test(link.hash) : !!link.hash) || TAKEN_OVER.some((name) => new URLSearchParams(link.search).has(name))

purify.addHook('afterSanitizeAttributes', (node) => {
  if (node instanceof HTMLElement && node.hasAttribute('style')) {
    const kept = STYLES.map((name) => [name, node.style.getPropertyValue(name)] as const)
    node.removeAttribute('style')
    for (const [name, value] of kept) if (value && !value.includes('url(')) node.style.setProperty(name, value)
  }
  if (!(node instanceof HTMLAnchorElement)) return
  // A page of this one's own server could read the login: what may be one is stored, never opened.
  if (node.origin === location.origin) {
    if (opensThisPage(node)) node.removeAttribute('href')
    else if (!isFile(node)) node.download = ''
  }
  Object.assign(node, { target: '_blank', rel: 'noopener noreferrer' })
})

/** Markup from outside with only what a written text needs: no scripts, handlers, frames or forms, and only http(s) links. */
export const cleanHtml = (html: string): string =>
  purify.sanitize(html, {
    ALLOWED_TAGS: TAGS.split(' '),
    ALLOWED_ATTR: ATTRIBUTES.split(' '),
    ALLOW_DATA_ATTR: false,
    ALLOWED_URI_REGEXP: /^(?:https?:|tel:|[^a-z]|[\w.-]+(?:[^\w.:-]|$))/i,
  })

/** Without the hook above. Of comments it keeps page breaks alone: in others markup can hide until the editor writes them anew. */
const keeping = purify(window)
keeping.addHook('uponSanitizeElement', (node) => {
  if (node.nodeType === Node.COMMENT_NODE && node.nodeValue?.trim() !== 'pagebreak') node.parentNode?.removeChild(node)
})

/**
 * The same for an editor: whoever corrects a word sends the whole text back, so its borders, fonts, page breaks and places to jump to
 * stay in it. Readers get it by way of `cleanHtml` again.
 */
export const editableHtml = (html: string): string =>
  keeping.sanitize(html, {
    USE_PROFILES: { html: true },
    ADD_TAGS: ['#comment'],
    FORBID_TAGS: ['form', 'fieldset', 'input', 'button', 'select', 'textarea', 'style'],
  })
