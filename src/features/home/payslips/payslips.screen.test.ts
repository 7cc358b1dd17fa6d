import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useSharedState } from '@/shell/shared-state'
import { type Person, people } from '../../../../stand-ins/company/people'
import { loginContext } from '../../../../stand-ins/erp/account'
import { closeApp, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

beforeEach(() => void vi.setSystemTime(new Date(2024, 2, 20)))
afterEach(() => {
  closeApp()
  vi.useRealTimers()
})

test('pay is hidden until it is asked for; the history leads to its month and back', async () => {
  const router = await openApp('/wage', { person: 'wang' })
  await sees('2024年3月薪资')
  await sees('基本工资')
  expect(screenText()).toContain('****')
  document.querySelector<HTMLElement>('[aria-label="显示"]')?.click()
  await sees('3695.50')
  document.querySelector<HTMLElement>('[aria-label="薪资历史"]')?.click()
  await sees('实收总全额 3695 元')
  await tap('实发金额\u00A0\u00A03695.50\u00A0\u00A0元')
  await expect.poll(() => router.currentRoute.value.query.wage_type).toBe('1')
  await sees('2024年3月薪资')
  const asked = () => sent('OaWage/QueryWageSendRecord').map((query) => (query as { month: string }).month)
  await expect.poll(asked).toEqual(['2024-3', '2024-3', '2024-3'])

  // Left by the back key, the next web view finds the key without its month.
  useSharedState().WageItem = {}
  await router.push('/wage-details')
  await expect.poll(() => asked().slice(3)).toEqual(['2024-3'])

  // A page that the phone has loaded anew has the month without its key.
  useSharedState().WageItem = { list_years: '2023', list_months: '12' }
  await router.push('/wage?wage_type=1')
  await sees('2023年12月薪资')
})

test('a month without pay says so', async () => {
  vi.setSystemTime(new Date(2024, 2, 5))
  await openApp('/wage-details', { person: 'wang' })
  await sees('当前月份暂未发放薪资')
  await sees('实收总全额 0 元')
})

test('the history shows the pay of the month picked last, or why it has none', async () => {
  const troubles = [
    { name: 'OaWage', kind: 'late' as const, value: 400, times: 1 },
    { name: 'OaWage', kind: 'refused' as const, text: '服务维护中', times: 1 },
  ]
  await openApp('/wage-details', { person: 'wang', troubles })
  await sees('加载中...')
  await tap('日期')
  await tap('确认')
  await sees('服务维护中')
  await expect.poll(screenText).not.toContain('加载中...')
  await sees('实收总全额 -- 元')
  await tap('重新加载')
  await sees('实收总全额 3695 元')
})

test('nobody’s pay is asked for', async () => {
  await openApp('/wage')
  await sees('未获取到用户信息')
  expect(sent('OaWage/QueryWageSendRecord')).toEqual([])
})

test('pay is that of whoever holds the phone, whose login isn’t always the one stored here', async () => {
  const li = people.find(({ account }) => account === 'li') as Person
  await openApp('/wage', { person: 'wang', host: { native_getUserInfo: loginContext(li) } })
  await sees('李秀英')
  await expect.poll(() => sent('OaWage/QueryWageSendRecord')).toMatchObject([{ user_id: li.id }])
})

test('refused pay is not shown as none, and comes when asked for again', async () => {
  await openApp('/wage', { person: 'wang', troubles: [{ name: 'OaWage', kind: 'refused', text: '您没有权限', times: 1 }] })
  await sees('您没有权限')
  await tap('显示')
  await sees('-- 实发工资(元)')
  await tap('重新加载')
  await sees('3695.50 实发工资(元)')
})
