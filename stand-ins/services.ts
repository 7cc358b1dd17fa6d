import { type Answers, type Ask, calls, HttpError, meetTrouble, Refusal } from './answers.ts'
import { people } from './company/people.ts'
import { commandAnswers } from './dispatch/index.ts'
import { erpAnswers } from './erp/index.ts'
import { learningAnswers } from './learning/index.ts'
import { serveFile } from './uploads.ts'

/** Every outside service of the application behind one function: in the development server, in tests and behind the built pages. */
export async function answer(request: Request): Promise<Response | undefined> {
  const { pathname } = new URL(request.url)
  if (pathname.startsWith('/files/')) return serveFile(pathname)
  try {
    if (pathname.startsWith('/api/ERPWeb/')) return await answerErp(request, pathname.slice('/api/ERPWeb/'.length))
    if (/^\/(service|line|station|sms)\.aspx$/.test(pathname)) return await answerCommand(request, commandAnswers, false)
    if (/^\/App(User|Study|Test)$/.test(pathname)) return await answerCommand(request, learningAnswers, true)
  } catch (error) {
    if (error instanceof HttpError) return Response.json({ message: error.message }, { status: error.status })
    throw error
  }
  return undefined
}

/** The token that a login gives is the account's name: nobody needs a secret here. */
const personOf = (token: string | null) => people.find(({ account, closed }) => token === `token-${account}` && !closed)

async function run(answers: Answers, name: string, ask: Ask): Promise<{ result: string | number; describle: string; value: unknown }> {
  calls.push({ name, data: ask.data, head: ask.head })
  try {
    await meetTrouble(name)
    const found = answers[name]
    if (!found) throw new HttpError(404, `没有接口 ${name}`)
    return { result: '200', describle: '操作成功', value: await found(ask) }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return { result: error.result, describle: error.describle, value: null }
  }
}

async function answerErp(request: Request, name: string): Promise<Response> {
  const person = personOf(request.headers.get('Authorization'))
  if (!person && name !== 'Auth/AppLogin') throw new HttpError(401, '登录失效')
  const form = request.headers.get('Content-Type')?.startsWith('multipart/') ? await request.formData() : undefined
  const data = form
    ? Object.fromEntries(form)
    : request.method === 'GET'
      ? Object.fromEntries(new URL(request.url).searchParams)
      : await request.json()
  const { result, describle, value } = await run(erpAnswers, name, { data, person, head: {}, form, request })
  return Response.json({ head: { result, describle }, context: value ?? null })
}

async function answerCommand(request: Request, answers: Answers, learning: boolean): Promise<Response> {
  const text =
    request.method === 'GET' ? new URL(request.url).searchParams.get('req') : new URLSearchParams(await request.text()).get('req')
  const { head, content } = JSON.parse(text ?? '{}')
  const person = people.find(
    ({ id, driverId }) => String(id) === String(head.user_id) || (driverId && String(driverId) === String(head.driver_id)),
  )
  const { result, describle, value } = await run(answers, head.cmd, { data: content ?? {}, person, head, request })
  if (learning) return Response.json({ head: { result: Number(result), describle }, content: value })
  return Response.json({ content: { result, describle, ...(value as object) } })
}
