import { beforeEach, expect, test, vi } from 'vitest'
import { AccidentApi } from './accident'
import { AttendanceApi } from './attendance'
import { DocumentApi } from './document'
import { RepairRecordApi } from './repair-record'
import { type ErpFailure, ErpRequest, onErpFailure } from './request'

const sent: Request[] = []
const reported: ErpFailure[] = []
let answer: () => Response

beforeEach(() => {
  sent.length = reported.length = 0
  answer = () => Response.json({ head: { result: '200', describle: '' }, context: null })
  onErpFailure((failure) => reported.push(failure) > 0)
  for (const [name, value] of Object.entries({ ErpBaseUrl: 'http://erp', erpServerId: '7', access_token: 'secret', edition: 'enterprise' }))
    vi.stubGlobal(name, value)
  vi.stubGlobal('sessionStorage', { getItem: () => '"of-session"' })
  vi.stubGlobal('fetch', async (address: string, init: RequestInit) => {
    sent.push(new Request(address, init))
    return answer()
  })
})

const summary = () => AccidentApi['AccidentAnalysis/GetAccidentSummary']({ begin: '2024-05-01', end: '2024-05-31' })

test.each<[string, () => Promise<unknown>, string]>([
  [
    'a list in a query',
    () => DocumentApi['DocumentMain/GetByPage']({ page_index: 1, page_size: 10, main_department_ids: [3, 4], state: undefined }),
    'GET DocumentMain/GetByPage?page_index=1&page_size=10&main_department_ids=3&main_department_ids=4&server_id=7',
  ],
  ['a call without data', () => RepairRecordApi['SysPerson/GetListByApp'](), 'GET SysPerson/GetListByApp?server_id=7'],
  [
    'a zero-width space in the path',
    () => ErpRequest('/api/ERPWeb/\u200BWorkPlace/AddCommonUse', 'POST', { context: [], server_id: 1 }),
    'POST WorkPlace/AddCommonUse {"context":[],"server_id":"7"}',
  ],
  [
    'the id in the address too',
    () => AttendanceApi['RestStatistics/GetUserRest']({ user_id: 5, start_time: 'a', end_time: 'b' }),
    'POST RestStatistics/GetUserRest?server_id=7 {"user_id":5,"start_time":"a","end_time":"b","server_id":"7"}',
  ],
  [
    'the summary in the enterprise edition',
    summary,
    'POST AccidentAnalysis/GetAccidentSummary {"begin":"2024-05-01","end":"2024-05-31","server_id":"7"}',
  ],
  [
    'the summary in the manager edition',
    () => {
      vi.stubGlobal('edition', 'manager')
      return summary()
    },
    'GET AccidentAnalysis/GetAccidentSummary?begin=2024-05-01&end=2024-05-31&server_id=7',
  ],
])('%s goes out as the service wants it', async (_, call, expected) => {
  await call()
  const [request] = sent
  expect(`${request?.method} ${request?.url} ${await request?.text()}`.replace('http://erp/api/ERPWeb/', '').trim()).toBe(expected)
})

test("the server's id stays in the caller's record but out of a form", async () => {
  const login = { account: 'wang' }
  await ErpRequest('/api/ERPWeb/Auth/AppLogin', 'get', login)
  expect(login).toEqual({ account: 'wang', server_id: '7' })

  const form = new FormData()
  form.append('file', new Blob(['x']), 'a.png')
  await RepairRecordApi['DataBase/UploadPicture'](form)
  expect([...((await sent[1]?.formData())?.keys() ?? [])]).toEqual(['file'])
})

test('the token of the page comes before that of the session', async () => {
  await summary()
  vi.stubGlobal('access_token', '')
  await summary()
  expect(sent.map(({ headers }) => headers.get('Authorization'))).toEqual(['secret', 'of-session'])
})

test('a refusal in the reply is an answer', async () => {
  answer = () => Response.json({ head: { result: '500', describle: '无权限' }, context: null })
  expect((await summary()).head.describle).toBe('无权限')
  expect(reported).toEqual([])
})

test.each<[string, () => Response, number, string]>([
  ['a login that ended', () => Response.json({ message: '登录失效' }, { status: 401 }), 401, '登录失效'],
  ['a page in place of an answer', () => new Response('<html>', { status: 502 }), 502, ''],
  ['a broken answer', () => new Response('{"head":'), 200, ''],
  [
    'no answer',
    () => {
      throw new TypeError('Failed to fetch http://erp/?password=secret')
    },
    0,
    '',
  ],
])('%s rejects, is reported, and tells no address', async (_, given, status, text) => {
  answer = given
  const failure: ErpFailure = await ErpRequest('/api/ERPWeb/Auth/AppLogin', 'get', { password: 'secret' }).then(
    () => expect.unreachable(),
    (error) => error,
  )
  expect(failure).toMatchObject({ status, text })
  expect(reported).toEqual([failure])
  expect(String(failure.stack) + JSON.stringify(failure)).not.toContain('secret')
})

test('an answer that never comes is a lost one in the end, and its connection is free again', async () => {
  vi.useFakeTimers()
  const ended: number[] = []
  const start = Date.now()
  vi.stubGlobal('fetch', (_: string, { signal }: RequestInit) => new Promise((_, lost) => signal?.addEventListener('abort', lost)))
  for (const call of [summary(), ErpRequest('/api/ERPWeb/Auth/AppLogin'), RepairRecordApi['DataBase/UploadPicture'](new FormData())])
    call.catch(({ status }: ErpFailure) => ended.push(status, Date.now() - start))
  await vi.advanceTimersByTimeAsync(120_000)
  vi.useRealTimers()
  expect(ended).toEqual([0, 60_000, 0, 60_000, 0, 120_000])
})
