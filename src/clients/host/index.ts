import { readJson } from '../reply'
import { whenReady } from './bridge'
import type { HostHandlers, PageHandler } from './handlers'

type Data<Name extends keyof HostHandlers> = '' extends HostHandlers[Name]['data']
  ? [data?: HostHandlers[Name]['data']]
  : [data: HostHandlers[Name]['data']]
type Answering = { [Name in keyof HostHandlers]: HostHandlers[Name] extends { answer: unknown } ? Name : never }[keyof HostHandlers]

/** Tells the phone app something. Data go over exactly as given. */
export function callHandler<Name extends keyof HostHandlers>(name: Name, ...[data = '']: Data<Name>): void {
  whenReady((bridge) => bridge.callHandler(name, data))
}

/** Asks the phone app and waits for its text. Never settles when it doesn't answer. */
export const askHost = <Name extends Answering>(name: Name, ...[data = '']: Data<Name>): Promise<string> =>
  new Promise((resolve) => whenReady((bridge) => bridge.callHandler(name, data, (text) => resolve(text ?? ''))))

/** For what a screen can get elsewhere: '' from a phone app that isn't there or keeps silent. */
export const askHostBriefly = <Name extends Answering>(name: Name, ...data: Data<Name>): Promise<string> =>
  Promise.race([askHost(name, ...data), new Promise<string>((resolve) => setTimeout(resolve, 2000, ''))])

/** The record that the phone app answers; `otherwise` when it has none. */
export const readHost = async <Name extends Answering, None>(
  name: Name,
  otherwise: None,
  ...data: Data<Name>
): Promise<HostHandlers[Name]['answer'] | None> => readJson<HostHandlers[Name]['answer'] | None>(await askHost(name, ...data), otherwise)

/** The same for what a screen can get elsewhere, or do without. */
export const readHostBriefly = async <Name extends Answering, None>(
  name: Name,
  otherwise: None,
  ...data: Data<Name>
): Promise<HostHandlers[Name]['answer'] | None> =>
  readJson<HostHandlers[Name]['answer'] | None>(await askHostBriefly(name, ...data), otherwise)

const registered = new Map<string, { answer: string; run: (data: string) => void }>()

/**
 * The last registration of a name holds: screens register again whenever they show.
 * What takes a name from its screen for a while gives it back with the function returned.
 */
export function registerHandler(name: PageHandler, answer: string, run: (data: string) => void): () => void {
  const before = registered.get(name)
  const own = { answer, run }
  registered.set(name, own)
  if (!before)
    whenReady((bridge) =>
      bridge.registerHandler(name, (data, respond) => {
        const handler = registered.get(name)
        respond(handler?.answer ?? '')
        handler?.run(data)
      }),
    )
  return () => void (before && registered.get(name) === own && registered.set(name, before))
}

/** A screen of this application in a web view of its own. `path` has no leading "/"; an approval's record may stand in its place. */
export interface NextPageRequest {
  title: string
  subTitle?: string
  path: string | object
}
export const pushNextVC = (request: NextPageRequest): void => openOnce('native_pushNextVC', JSON.stringify(request))

let opened = ''
/** For what opens a web view: the second of two quick taps comes before that one covers this. */
export function openOnce(handler: 'native_pushNextVC' | 'native_pushNextVCOfParameter' | 'native_abnormal_shift', text: string): void {
  if (text === opened) return
  opened = text
  setTimeout(() => (opened = ''), 400)
  callHandler(handler, text)
}

/** A screen or an action for one vehicle, by the title that the phone app knows. */
export interface NextPageParameterRequest {
  title: string
  parameter: object
  path?: string
}
export const pushNextVCOfParameter = (request: NextPageParameterRequest): void =>
  openOnce('native_pushNextVCOfParameter', JSON.stringify(request))

/** An agreement in a web view of its own, by the name that the phone app knows. */
export const openAgreement = (page: string): void => openOnce('native_pushNextVCOfParameter', page)

/** Closes this web view. */
export const closeWebView = (): void => callHandler('native_goBack', 'native_goBack')

export const isIOS = (): boolean => /\(i[^;]+;( U;)? CPU.+Mac OS X/.test(navigator.userAgent)
