import { afterEach, expect, test, vi } from 'vitest'
import { runtimeConfig } from '@/clients/runtime-config'
import { calls, troubles } from '../../../../stand-ins/answers'
import { people } from '../../../../stand-ins/company/people'
import { loginContext } from '../../../../stand-ins/erp/account'
import { closeApp, find, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(() => {
  vi.useRealTimers()
  closeApp()
})
const settled = () => expect.poll(() => document.querySelector('[class*="leave-active"]')).toBeNull()

test('a month: its totals, the records behind one, the day of a record, and back to the same month', async () => {
  const router = await openApp('/summaryStatistics', { person: 'wang', query: { dataMoth: '2024-05' } })
  await sees('王建国')
  await tap('下个月')
  await sees('2024-06')
  await expect
    .poll(() => sent('RestStatistics/GetRestStatistics').pop())
    .toMatchObject({ date: ['2024-06-01 00:00:00', '2024-06-30 23:59:59'] })
  await tap('休息 (天)')
  await sees('10条记录')
  expect(sent('KqRecord/GetByUserDetail')).toMatchObject([{ kq_state: '0', start_date: '2024-06-01', end_date: '2024-06-30 23:59:59' }])
  router.back()
  await sees('2024-06')
  await settled()
  await tap('迟到 (次)')
  await sees('迟到7分钟')
  await tap('迟到7分钟')
  await sees('2024年6月考勤汇总')
  await sees('打卡时间08:37')
})

test('the fees of approved overtime are summed up, and an order opens', async () => {
  await openApp('/commutingStatistics', {
    person: 'wang',
    query: { model: 1, type: 2, start_date: '2024-06-01', end_date: '2024-06-30 23:59:59' },
  })
  await sees('共140元')
  await tap('休息日加班')
  await sees('端午加班车线路踏勘')
})

test('the day of the address is chosen; another month says when it can’t be loaded, and its answer never lands under a later one', async () => {
  const late = { name: 'KqRecord/GetByUserTotal', kind: 'late', value: 700, times: 1 } as const
  await openApp('/roterStatistics', { person: 'wang', query: { kq_date: '2024-01-31' } })
  await expect.poll(() => sent('KqRecord/GetDetil')).toMatchObject([{ start_date: '2024-1-31', end_date: '2024-1-31 23:59:59' }])
  await sees('出勤(天)')
  troubles.push({ name: 'KqRecord/GetByUserTotal', kind: 'refused', text: '服务繁忙', times: 1 })
  // A grey day of the next month
  const days = () => [...document.querySelectorAll<HTMLElement>('.ui-month > button')]
  days().pop()?.click()
  await sees('2024年2月考勤汇总')
  await sees('服务繁忙')
  expect(sent('KqRecord/GetByUserTotal').pop()).toMatchObject({ start_date: '2024/2/1 00:00:00', end_date: '2024/2/29 23:59:59' })
  expect(sent('KqRecord/GetDetil').pop()).toMatchObject({ start_date: '2024-2-4' })
  troubles.push(late)
  days().pop()?.click()
  await sees('2024年3月考勤汇总')
  days()[0]?.click()
  await sees('2024年2月考勤汇总')
  const figures = () => find('出勤(天)')?.closest('section')?.textContent
  await expect.poll(figures).toContain('20出勤(天)2迟到(次)')
  await new Promise((resolve) => setTimeout(resolve, 900))
  expect(figures()).toContain('20出勤(天)2迟到(次)')
  expect(screenText()).toContain('日考勤统计(2月)')
  // Each chosen day was asked for once, however often its month came.
  expect(sent('KqRecord/GetDetil')).toHaveLength(4)
})

const june = { start_date: '2024-06-01', end_date: '2024-06-30 23:59:59' }
test.each<[path: string, query: object, next: string, words: string]>([
  ['/roterStatistics', { kq_date: '2024-06-11' }, '重新加载', '打卡时间'],
  ['/summaryStatistics', { dataMoth: '2024-06' }, '上个月', '王建国'],
  ['/administrator-summary', {}, '上个月', '王建国'],
  ['/commutingStatistics', { model: 1, type: 2, ...june }, '重新加载', '共140元'],
])('%s asks for nobody’s records, and for those of whom the phone app names later', async (path, query, next, words) => {
  let named: unknown = ''
  await openApp(path, { query: { ...query }, host: { native_getUserInfo: () => named } })
  await sees('未获取到用户信息')
  // A day may be answered before its month; until then nobody can tap.
  await expect.poll(screenText).not.toContain('请稍后...')
  expect(screenText()).toMatch(/--/)
  expect(calls).toEqual([])
  const wang = people.find(({ account }) => account === 'wang')
  named = wang && loginContext(wang)
  runtimeConfig.access_token = 'token-wang'
  await tap(next)
  await sees(words)
  await expect.poll(screenText).not.toMatch(/--/)
})
