import { callHandler } from './bridge'

export { callHandler, registerHandler } from './bridge'

/** A screen of this application in a web view of its own. `path` has no leading "/". */
export interface NextPageRequest {
  title: string
  subTitle?: string
  path: string
}
export const pushNextVC = (request: NextPageRequest): void => callHandler('native_pushNextVC', JSON.stringify(request))

/** Closes this web view. */
export const closeWebView = (): void => callHandler('native_goBack', 'native_goBack')

/** Asks the host and waits for its text. Never settles when the host doesn't answer. */
export const askHost = (name: string, data: unknown = ''): Promise<string> =>
  new Promise((resolve) => callHandler(name, data, (text) => resolve(text ?? '')))
