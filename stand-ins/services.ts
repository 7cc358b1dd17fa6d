import { type Answers, type Ask, calls, HttpError, hub, meetTrouble, Refusal, troubles } from './answers.ts'
import { stations } from './company/lines.ts'
import { driverById, type Person, people } from './company/people.ts'
import { phoneData } from './company/phone-data.ts'
import { isServerUser, serverList } from './company/servers.ts'
import { sentSms } from './company/sms.ts'
import { commandAnswers } from './dispatch/index.ts'
import { erpAnswers } from './erp/index.ts'
import { learningAnswers } from './learning/index.ts'
import { pdfOf } from './pdf.ts'
import { preview } from './preview.ts'
import { serveFile } from './uploads.ts'

type Road = [path: RegExp, go: (request: Request, url: URL) => Promise<Response> | Response]

/** Services whose calls have names of their own. */
const protocols: Road[] = [
  [/^\/api\/ERPWeb\//, answerErp],
  [/^\/service\.aspx$/, (request) => answerCommand(request, commandAnswers, 'known')],
  [/^\/(line|station|sms)\.aspx$/, (request) => answerCommand(request, commandAnswers, 'anybody')],
  [/^\/App(User|Study|Test)$/, (request) => answerCommand(request, learningAnswers, 'learner')],
]
/** Services that know one thing each: its path is its name. */
const pages: Road[] = [
  [/^\/app_test\/server_address\.xml$/, (_, url) => new Response(serverList(url.origin), { headers: { 'Content-Type': 'text/xml' } })],
  [/^\/addTask$/, () => Response.json({ code: 0 })],
  [/^\/onlinePreview$/, (_, url) => preview(url.searchParams.get('url') ?? '')],
  [/^\/\/Document\//, (_, url) => pdfOf([decodeURIComponent(url.pathname.split('/').pop() ?? ''), '第二页'])],
  [/^\/files\//, (_, url) => serveFile(url.pathname)],
  [/^\/hub\/negotiate$/, negotiate],
]

/** Every outside service of the application behind one function: in the development server, in tests and behind the built pages. */
export async function answer(request: Request): Promise<Response | undefined> {
  const url = new URL(request.url)
  if (url.pathname === '/stand-ins') return control(request)
  if (url.pathname === '/stand-ins/stations') return Response.json(stations)
  if (url.pathname === '/stand-ins/vehicles') return Response.json(phoneData.native_getCarMessage?.(url.searchParams.get('ids')))
  const find = (roads: Road[]) => roads.find(([path]) => path.test(url.pathname))?.[1]
  const page = find(pages)
  try {
    if (page) await note(url.pathname, Object.fromEntries(url.searchParams))
    return await (page ?? find(protocols))?.(request, url)
  } catch (error) {
    if (error instanceof HttpError) return Response.json({ message: error.message }, { status: error.status })
    if (error instanceof Refusal) return Response.json({ message: error.describle }, { status: 403 })
    throw error
  }
}

async function note(name: string, data: unknown, head?: unknown): Promise<void> {
  calls.push({ name, data, head })
  if (calls.length > 1000) calls.shift()
  await meetTrouble(name)
}

/** For the phone page: what was asked lately, and the troubles and hub messages that a tester wishes for. */
async function control(request: Request): Promise<Response> {
  if (request.method === 'POST') {
    const wish = await request.json()
    if (wish.troubles) troubles.splice(0, troubles.length, ...wish.troubles)
    if (wish.hub) hub.send(wish.hub.target, wish.hub.msg)
  }
  return Response.json({ troubles, sms: sentSms, calls: [...new Set(calls.map(({ name }) => name).reverse())].slice(0, 20) })
}

/** The token that a login gives is the account's name: nobody needs a secret here. */
const personOf = (token: string | null): Person | undefined => people.find(({ account, closed }) => token === `token-${account}` && !closed)

function negotiate(request: Request): Response {
  const person = personOf(request.headers.get('Authorization')?.replace(/^Bearer /, '') ?? null)
  if (!person || !hub.negotiate) throw new HttpError(401, '登录失效')
  return hub.negotiate(person.id)
}

async function run(answers: Answers, name: string, ask: Ask): Promise<{ result: string | number; describle: string; value: unknown }> {
  if (ask.request.signal.aborted) throw new HttpError(499, '页面已关闭')
  try {
    await note(name, ask.data, ask.head)
    const found = answers[name]
    if (!found) throw new HttpError(404, `没有接口 ${name}`)
    return { result: '200', describle: '操作成功', value: await found(ask) }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return { result: error.result, describle: error.describle, value: null }
  }
}

async function answerErp(request: Request, { pathname, searchParams }: URL): Promise<Response> {
  const name = pathname.slice('/api/ERPWeb/'.length)
  const person = personOf(request.headers.get('Authorization'))
  if (!person && name !== 'Auth/AppLogin') throw new HttpError(401, '登录失效')
  const form = request.headers.get('Content-Type')?.startsWith('multipart/') ? await request.formData() : undefined
  const data = form ? Object.fromEntries(form) : request.method === 'GET' ? Object.fromEntries(searchParams) : await request.json()
  const { result, describle, value } = await run(erpAnswers, name, { data, person, head: {}, form, request })
  return Response.json({ head: { result, describle }, context: value ?? null })
}

/** What somebody who can't sign in may ask: the way back to a password. */
const beforeLogin = ['user_login', 'get_phone_number', 'send_message', 'check_code_message', 'set_password']

/** The head of a command's reply only says that the command came in; whether it was refused stands in the content. */
const received = { result: '200', describle: '操作成功' }

async function answerCommand(request: Request, answers: Answers, who: 'known' | 'anybody' | 'learner'): Promise<Response> {
  const text =
    request.method === 'GET' ? new URL(request.url).searchParams.get('req') : new URLSearchParams(await request.text()).get('req')
  const { head, content } = JSON.parse(text ?? '{}')
  const is = (id: number | undefined, sent: unknown) => id !== undefined && String(id) === String(sent)
  const person = people.find(
    ({ id, driverId }) => is(id, head.user_id) || is(driverId, head.driver_id) || (who === 'learner' && is(driverId, head.user_id)),
  )
  const known = person ? !person.closed : isServerUser(head.user_id) || driverById(head.driver_id)
  if (who === 'known' && !known && !beforeLogin.includes(head.cmd))
    return Response.json({ head: received, content: { result: '401', describle: '登录失效,请重新登录' } })
  const { result, describle, value } = await run(answers, head.cmd, { data: content ?? {}, person, head, request })
  if (who === 'learner') return Response.json({ head: { result: Number(result), describle }, content: value })
  return Response.json({ head: received, content: { result, describle, ...(value as object) } })
}
